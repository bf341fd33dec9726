using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Scripting;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Menus;
using PawBrawl.Modes.Overworld.Landmarks;
using PawBrawl.Modes.Overworld.Ship;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.CardBattle.Scripting;

/// <summary>
/// Goes into a card battle and waits until it can be seen. To watch means that the computer plays both sides; lessons come only when asked for; "choice" opens
/// the menu in front of the boss, on the map the nearest one, and "teams" that of the teams; "won" and "lost" end the battle that is running.
/// </summary>
sealed class BattleCommand : ScriptCommand
{
    const double c_Patience = 120;

    bool m_IsWatched, m_IsMenu, m_IsEnd;
    double m_Latest;

    public override string Usage => "battle raid|versus|choice|teams|duel|won|lost [watch|lessons]";

    public override void Begin(string[] args)
    {
        m_Latest = World.Clock.RealTime + c_Patience;
        m_IsEnd = args[0] is "won" or "lost";
        if (m_IsEnd)
        {
            var battle = InGameBattleState.BattleData ?? throw new InvalidOperationException("No battle is running.");
            if (args[0] == "won" && battle.RaidBoss is { } boss) boss.TakeDamage(boss.HP);
            else
            {
                var beaten = battle.Teams[args[0] == "won" ? 1 : 0];
                while (beaten.HP > 0) beaten.TakeDamage(1);
            }
            return;
        }
        m_IsMenu = args[0] is "choice" or "teams" or "duel";
        if (m_IsMenu)
        {
            if (args[0] == "duel") StartDuelMenuState.Show(GameAppState.ActiveSubFsm!, []);
            else if (args[0] == "teams") PartyMenuState.Show(GameAppState.ActiveSubFsm!);
            else if (ORBShip.Instance.Live() is { } ship && RaidBossSpawner.Instance.Live()?.Bosses.MinBy(boss => Vector3.Distance(boss.Object.Position, ship.Object.Position)) is { } near) near.Meet();
            else StartBossBattleMenuState.Show(GameAppState.ActiveSubFsm!, new() { DisplayName = nameof(EBoss.Direverid), Species = EBoss.Direverid }, null);
            return;
        }
        FSMState.WriteValue(EStateExchange.BattleMode, args[0] switch
        {
            "raid" => EBattleMode.Raid,
            "versus" => EBattleMode.PVP,
            _ => throw new FormatException($"'{args[0]}' is neither raid nor versus."),
        });
        m_IsWatched = args is [_, "watch"];
        ProgressionSave.KnowsCards = args is not [_, "lessons"];
        (GameManager.Instance.Live() ?? throw new InvalidOperationException("No scene is running.")).ChangeScene(EGameScene.Battle);
    }

    public override bool IsDone()
    {
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException("The battle has not begun.");
        if (m_IsEnd) return GameManager.Instance is not { GameEnd: EGameEnd.Count };
        if (m_IsMenu) return GameAppState.ActiveSubFsm?.TopState is PartyMenuState or StartBattleMenuState && !BlackFader.IsFading;
        if (BattleManager.IsInstanciated) BattleManager.Instance.PlaysItself = m_IsWatched;
        return InGameBattleState.BattleData is { Started: true } && !BlackFader.IsFading;
    }
}
