using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.CardBattle;

/// <summary>Gathers players against a boss.</summary>
public sealed class StartBossBattleMenuState() : MenuState(EAppState.StartBossBattle);
