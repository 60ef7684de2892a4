// An asset consists of a record of content/, which the engine also uses, and of things that only the client needs:
// pictures, texts and sounds. Assets never change after loading, and exist as long as the application.
//
// Most of these things follow from the name of the record's file. For example, boosters/lamp_oil.json has the name
// "Lamp Oil", the picture boosters/lamp_oil, and texts under "Asset/EntityBooster/Lamp Oil_…". Everything else is
// written under the same name in assets/content/boosters.yaml.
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
  // For logs, analytics and terms. Players see Name() instead.
  const std::string& NonLocalizedName() const { return _name; }
  const std::string& TranslationBaseTerm() const { return _translationBaseTerm; }

  // In the current language.
  std::string Name() const;
  std::string GetLocalizedString(std::string_view key) const;
  std::string GetTerm(std::string_view key) const;

  // The pictures and terms that the asset needs. The validation of all files checks that they exist.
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

  // To be called once, before the asset's own fields are read from the file.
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
