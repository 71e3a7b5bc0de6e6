// Typed names of content: pictures, sounds, templates, fonts. A name is interned once to a small number, so
// that assets compare and copy like numbers; what it stands for is loaded by whoever shows it, on first use.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

enum class AssetKind : uint8_t { none, picture, sound, object, clip, font };

// The interned number of a name; 0 is the empty name.
uint32_t internName(std::string_view name);
const std::string& internedName(uint32_t id);
// 0 when nobody has interned the name yet.
uint32_t findInternedName(std::string_view name);

template <AssetKind kind>
class Asset {
  public:
    Asset() = default;
    explicit Asset(std::string_view name) : id_(internName(name)) {}
    static Asset fromId(uint32_t id) {
        Asset asset;
        asset.id_ = id;
        return asset;
    }
    const std::string& name() const { return internedName(id_); }
    uint32_t id() const { return id_; }
    explicit operator bool() const { return id_ != 0; }
    bool operator==(const Asset&) const = default;

  private:
    uint32_t id_ = 0;
};

using Picture = Asset<AssetKind::picture>;  // content/pictures, by file name
using Sound = Asset<AssetKind::sound>;      // content/sounds, by its name there
using Template = Asset<AssetKind::object>;  // content/templates, by path below it without ending
using ClipName = Asset<AssetKind::clip>;    // content/clips, by file name
using FontName = Asset<AssetKind::font>;

// An asset of any kind, as values carry it.
struct AnyAsset {
    AssetKind kind = AssetKind::none;
    uint32_t id = 0;

    AnyAsset() = default;
    template <AssetKind k>
    AnyAsset(Asset<k> asset) : kind(k), id(asset.id()) {}
    template <AssetKind k>
    Asset<k> as() const {
        return kind == k ? Asset<k>::fromId(id) : Asset<k>();
    }
    bool operator==(const AnyAsset&) const = default;
};

}  // namespace platform
