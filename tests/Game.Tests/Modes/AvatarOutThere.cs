using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Game.Tests.Match;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Sparring;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>The player as he walks the lands, on a flat floor.</summary>
public abstract class AvatarOutThere : IDisposable
{
    private protected readonly ArenaGame m_Arena = new();
    protected readonly VoduzManager m_Avatar;

    protected AvatarOutThere()
    {
        m_Arena.See();
        var loaded = SparringMatch.LoadPackages(EBundle.ActionWorld);
        m_Arena.Until(() => loaded.IsCompleted);
        new SceneObject("Camera") { Position = new(0, 3, 20) }.Add<Camera>();
        m_Avatar = AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, "Voduz/Voduz")!.Copy(keepName: true).Get<VoduzManager>()!;
    }

    public void Dispose()
    {
        PlayerControls.Move = Vector2.Zero;
        m_Arena.Dispose();
    }
}
