using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Skins;

namespace PawBrawl.Match.Photos;

/// <param name="SkinConfig">None for an avatar dressed by chance.</param>
/// <param name="OnDone">Gets no picture when it could not be taken.</param>
public readonly record struct AvatarPhotoRequest(AvatarSkinConfigData? SkinConfig, EDebugSkinMode DebugSkinMode, Action<Sprite?> OnDone);
