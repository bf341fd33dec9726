using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Gathers players against a boss.</summary>
public sealed class StartBossBattleMenuState() : MenuState(EAppState.StartBossBattle);
