"""Checks that the schemas by which editors judge content and scenes accept all of ours, and notice a misspelling."""
import json
import pathlib
import sys

import jsonschema
import yaml

root = pathlib.Path(__file__).parent.parent
# To editors, as to the game, `on` is a word.
for letter in "oOyY":
    del yaml.SafeLoader.yaml_implicit_resolvers[letter]


def faults(name, read, files, misspelt):
    schema = jsonschema.Draft7Validator(json.loads((root / "build/schemas" / name).read_text()))
    if schema.is_valid(misspelt):
        yield f"{name} accepts {misspelt}"
    for file in files:
        for error in schema.iter_errors(read(file.read_text())):
            yield f"{file.relative_to(root)}: {jsonschema.exceptions.best_match([error]).message}"


found = [*faults("content.json", json.loads, root.glob("content/**/*.json"),
                 {"$type": "Varnhold.Core.Data.Metadata.SymbolEntityMetadata, Varnhold.Core.Data", "Rariti": "Rare"}),
         *faults("scenes.json", yaml.safe_load, [*root.glob("assets/scenes/**/*.yaml"),
                                                 *root.glob("assets/templates/**/*.yaml")],
                 {"root": {"Label": {"txet": "Hello"}}})]
sys.exit("\n".join(found) or None)
