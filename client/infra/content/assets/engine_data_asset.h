// An asset is a record of content/, shared with the engine, together with what only the client knows of it: pictures,
// words, sounds. Assets are constant once loaded, and last as long as the application.
//
// Nearly everything follows from the name of the record's file: boosters/lamp_oil.json is called "Lamp Oil", is shown
// by the picture boosters/lamp_oil, and has its words under "Asset/EntityBooster/Lamp Oil_…". The rest is authored
// under that name in assets/content/boosters.yaml.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace client {

class IEngineAssetWithGuid : public platform::Object {
 public:
  const platform::Guid& Id() const { return _id; }
  const std::string& FileStem() const { return _fileStem; }
  // For logs, analytics and terms; players read Name().
  const std::string& NonLocalizedName() const { return _name; }
  const std::string& TranslationBaseTerm() const { return _translationBaseTerm; }

  // In the current language.
  std::string Name() const;
  std::string GetLocalizedString(std::string_view key) const;
  std::string GetTerm(std::string_view key) const;

  // What must exist for it to be shown, for the validation of all files.
  struct Needs {
    std::vector<std::string> Pictures;
    std::vector<std::string> TermKeys;
  };
  virtual Needs GetNeeds() const = 0;

  std::string ToString() const override;

 protected:
  void Identify(const platform::Guid& id, std::string fileStem, std::string_view recordName);
  std::string PictureIn(std::string_view folder) const;

 private:
  virtual std::string GetEntityTypeName() const = 0;
  virtual std::string GetEntityTermBaseNoCache() const;

  platform::Guid _id;
  std::string _fileStem;
  std::string _name;
  std::string _translationBaseTerm;
};

template <class T, class Base = IEngineAssetWithGuid>
class BaseEngineDataAssetWithId : public Base {
 public:
  const T& Data() const { return *_data; }

  // Once, before the authored fields are read.
  void Attach(platform::Ref<const T> data, std::string fileStem) {
    _data = std::move(data);
    std::string_view name;
    if constexpr (requires { _data->Name; }) name = _data->Name;
    this->Identify(_data->Id, std::move(fileStem), name);
  }

 private:
  platform::Ref<const T> _data;
};

}  // namespace client
