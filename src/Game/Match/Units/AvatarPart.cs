using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Units;

/// <summary>
/// A part of an avatar: a networked component beside its <see cref="VoduzNetworker"/>, named in their template. What it has
/// is called as if it were the avatar's own: the extension at the end of its file gives the names.
/// </summary>
public abstract class AvatarPart : TQNetworker
{
    /// <summary>Known before the spawn, which the avatar hears first, and after the end.</summary>
    protected VoduzNetworker Avatar => ReferenceEquals(field, null) ? field = Get<VoduzNetworker>()! : field;
}
