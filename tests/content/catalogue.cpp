// content/building_blocks.md, which lists all that items are scripted with, is written by the program itself.
#include <fmt/format.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "platform/core/files.h"
#include "platform/core/type_name.h"
#include "tests/content/building_blocks.h"

namespace engine {

namespace {

constexpr std::string_view Preface = R"(# What items are made of

All that content can script items with: the components that make a symbol or relic act, the nodes and formulas in their
fields, and the modifiers of a run. Each stands with the first sentence of its header's comment, its fields and some of
the files that use it. Components also have an `Id`, by which an upgrade replaces them.

`tools/record_catalogue` writes this page.
)";

// A class as its header declares it.
struct Declaration {
  std::string File;
  std::string Comment;
};

// The page shows only the first sentence of a comment, because the rest is for engineers who change the class.
std::string FirstSentence(const std::string& comment) {
  const std::size_t end = comment.find(". ");
  return end == comment.npos ? comment : comment.substr(0, end + 1);
}

class Headers {
 public:
  Headers() {
    const std::filesystem::path root = platform::SourcePath("");
    std::set<std::filesystem::path> headers;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / "engine")) {
      if (entry.path().extension() == ".h") headers.insert(entry.path());
    }
    for (const auto& header : headers) Read(header, header.lexically_relative(root));
  }

  const Declaration& Of(const platform::RecordType& type) const {
    const std::string name = platform::ShortTypeName(type.CppType());
    const auto found = _classes.find(name.substr(0, name.find('<')));
    if (found == _classes.end()) throw platform::Exception(name + " stands in no header of engine/");
    return found->second;
  }
  const std::string& CommentOn(const std::string& file) const { return _files.at(file); }

 private:
  void Read(const std::string& path, const std::string& file) {
    std::ifstream lines(path);
    std::string comment;
    bool isTop = true;
    for (std::string line; std::getline(lines, line);) {
      line.erase(0, line.find_first_not_of(' '));
      if (line.starts_with("// ")) {
        comment += (comment.empty() ? "" : " ") + line.substr(3);
        continue;
      }
      if (std::exchange(isTop, false)) _files[file] = std::exchange(comment, {});
      if (line.starts_with("template <")) continue;
      for (const std::string_view keyword : {"struct ", "class "}) {
        if (!line.starts_with(keyword) || line.ends_with(';')) continue;
        const std::size_t end = line.find_first_of(" {", keyword.size());
        _classes.try_emplace(line.substr(keyword.size(), end - keyword.size()), Declaration{file, comment});
      }
      comment.clear();
    }
  }

  std::map<std::string, Declaration> _classes;
  std::map<std::string, std::string> _files;
};

std::string NamesOfFields(const platform::RecordType& type) {
  std::string names;
  const bool isComponent = type.Name().ends_with("Component");
  for (const platform::RecordType::Member& member : type.Members()) {
    if (member.IsSaved && !(isComponent && member.Name == "Id"))
      names += fmt::format("{}`{}`", names.empty() ? "" : ", ", member.Name);
  }
  return names;
}

// Links only a few of the files, so that new items seldom change the page.
std::string SomeOf(const std::set<std::string>& files) {
  std::string links;
  std::size_t count = 0;
  for (const std::string& file : files) {
    if (count++ == 3) return links + " …";
    links += fmt::format("{}[{}]({})", links.empty() ? "" : ", ", std::filesystem::path(file).stem().string(), file);
  }
  return links;
}

std::string WritePage() {
  const Headers headers;
  const auto users = UsersOfTypes(ContentFolder::Read(platform::SourcePath("content")));
  std::map<std::string, std::map<std::string, std::vector<const platform::RecordType*>>> folders;  // of files
  for (const platform::RecordType* const type : BuildingBlocks()) {
    const std::string& file = headers.Of(*type).File;
    folders[std::filesystem::path(file).parent_path()][file].push_back(type);
  }
  std::string page(Preface);
  for (const auto& [folder, files] : folders) {
    page += fmt::format("\n## {}\n\n| Type | What it does | Fields | Used by |\n|---|---|---|---|\n", folder);
    for (const auto& [file, types] : files) {
      std::string family = FirstSentence(headers.CommentOn(file));
      if (types.size() > 1 && !family.empty()) page += fmt::format("| | **{}** | | |\n", std::exchange(family, {}));
      for (const platform::RecordType* const type : types) {
        const std::string its = FirstSentence(headers.Of(*type).Comment);
        const auto used = users.find(type);
        page += fmt::format("| [{}](../{}) | {} | {} | {} |\n", type->Name().substr(type->Name().rfind('.') + 1), file,
                            its.empty() ? family : its, NamesOfFields(*type),
                            used == users.end() ? "" : SomeOf(used->second));
      }
    }
  }
  return page;
}

}  // namespace

TEST(Catalogue, ListsWhatItemsAreMadeOf) {
  const std::string file = platform::SourcePath("content/building_blocks.md"), page = WritePage();
  if (std::getenv("RECORD_CATALOGUE")) return platform::ReplaceFile(file, page);
  EXPECT_TRUE(platform::ReadFile(file) == page) << file << " is out of date: tools/record_catalogue writes it anew";
}

}  // namespace engine
