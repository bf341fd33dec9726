using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Gathers players against a boss.</summary>
[StateOf<GameAppState>]
public sealed class StartBossBattleMenuState() : MenuState(EAppState.StartBossBattle);
