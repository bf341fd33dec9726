using PawBrawl.App.Panels;

namespace PawBrawl.Menus.Results;

/// <summary>The interface that the screens after a match have in common.</summary>
public sealed class PBEndGameGameUI : GameUI
{
    public static PBEndGameGameUI? Instance { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance == null) Instance = this;
    }
}
