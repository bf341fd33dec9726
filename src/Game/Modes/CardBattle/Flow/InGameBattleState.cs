using PawBrawl.App.Scenes;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Field;
using PawBrawl.Modes.CardBattle.Players;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>All play at the same time until somebody has won.</summary>
public sealed class InGameBattleState() : BattleState(EBattleState.InGame)
{
    readonly List<BattleActor> m_Actors = [];

    /// <summary>Of the running battle; none between battles.</summary>
    public static BattleData? BattleData => BattleManager.IsInstanciated ? BattleManager.Instance.BattleData : null;
    public static BattlePlayerData? LocalPlayerData => BattleManager.IsInstanciated ? BattleManager.Instance.LocalPlayerData : null;

    public override void Enter()
    {
        base.Enter();
        BattleData.OnBattleEnd += OnBattleEnd;
        SetPlayers();
        StartBattle();
    }

    public override void Update()
    {
        base.Update();
        BattleData?.CheckTimerEnd();
    }

    public override void Exit()
    {
        BattleData.OnBattleEnd -= OnBattleEnd;
        foreach (var actor in m_Actors) RemoveTQComponent(actor);
        m_Actors.Clear();
        base.Exit();
    }

    void SetPlayers()
    {
        foreach (var player in BattleData?.Teams.SelectMany(static team => team.Players.Values).ToArray() ?? [])
        {
            bool isLocal = player == LocalPlayerData;
            BattleActor actor = isLocal && !BattleManager.Instance.PlaysItself ? AddTQComponent<BattleActorHuman>() : AddTQComponent<BattleActorAI>();
            actor.SetupPlayerData(player, isLocal);
            if (actor is BattleActorAI ai && BattleData!.GetOpposingTeam(player.Team) is { } opposing) ai.SetOpposingDeployableArea(DeployableAreaManager.Instance.GetMatchingDeployableArea(opposing.TeamIndex));
            m_Actors.Add(actor);
        }
    }

    void StartBattle()
    {
        BattleData?.StartGame();
        foreach (var actor in m_Actors) actor.StartBattle();
    }

    void OnBattleEnd(BattleData battle, TeamBattleData teamWinner)
    {
        if (!BaseSceneManager.StandaloneScene) SetState(teamWinner == LocalPlayerData?.Team ? EBattleState.Win : EBattleState.Lose);
    }
}
