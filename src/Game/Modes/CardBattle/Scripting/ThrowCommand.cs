using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Scripting;
using PawBrawl.Modes.CardBattle.Field;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Scripting;

/// <summary>
/// Plays a battle with the mouse, as a player does: drags card after card onto the field, those that go on with the chain
/// first, draws new ones, and switches the ultimate on for a buddy that fights.
/// </summary>
sealed class ThrowCommand : ScriptCommand
{
    const int c_DragFrames = 6, c_PauseFrames = 12;

    /// <summary>Within the own part of the field, where the hand does not cover it.</summary>
    const float c_Ahead = 2.6f;

    IEnumerator<bool>? m_Steps;

    public override string Usage => "throw CARDS|all";

    public override void Begin(string[] args) => m_Steps = Play(args[0] == "all" ? int.MaxValue : Number(args[0])).GetEnumerator();

    public override bool IsDone() => !m_Steps!.MoveNext();

    static IEnumerable<bool> Play(int cards)
    {
        while (cards > 0 && GameManager.Instance is { GameEnd: EGameEnd.Count } && BattleManager.Instance.BattleUI.Live() is { LocalPlayerCardsUI: { } hand, UltimateUI: { } ultimate })
        {
            var battle = BattleManager.Instance.BattleData!;
            var held = hand.Cards.Where(static card => card.Object.ActiveInHierarchy && card.Interactible).ToList();
            var fighting = held.Find(card => battle.BattleArea.GetBattleBuddy(card.BuddyCardData!.BuddyData)?.CanCast == true);
            if (fighting != null && ultimate is { UltimateActivated: false } && battle.Teams[0].CanUseUltimate)
                foreach (bool step in Click(Centre(ultimate))) yield return step;
            // Without anybody to use the ultimate, others go out first.
            var card = ultimate.UltimateActivated && fighting != null ? fighting : held.OrderByDescending(card => battle.Teams[0].PrevCard is not { } last || card.BuddyCardData!.Links(last)).FirstOrDefault();
            if (card != null)
            {
                foreach (bool step in Drag(Centre(card), Place())) yield return step;
                cards--;
            }
            else if (held.Count == 0 && hand.Object.Find("ResetButton")?.Get<Button>() is { IsInteractable: true } draw)
                foreach (bool step in Click(Centre(draw))) yield return step;
            for (int i = 0; i < c_PauseFrames; i++) yield return true;
        }
    }

    static Vector2 Centre(TQBehaviour part) => part.Get<Area>()!.WorldRect().Center;
    static Vector2 Centre(Control control) => control.Get<Area>()!.WorldRect().Center;

    /// <summary>Somewhere in one of the lanes.</summary>
    static Vector2 Place()
    {
        var area = DeployableAreaManager.Instance.GetMatchingDeployableArea(ETeamIndex.Team1)!.Object;
        return CameraManager.Camera!.WorldToScreen(area.Position + area.Forward * c_Ahead + area.Right * Lehmer.Range(-4f, 4f)).XY();
    }

    static IEnumerable<bool> Click(Vector2 at) => Drag(at, at);

    static IEnumerable<bool> Drag(Vector2 from, Vector2 to)
    {
        var devices = World.Get<InputDevices>();
        devices.TellMouse(from);
        yield return true;
        devices.Tell(EKey.Mouse0, true);
        for (int i = 1; i <= c_DragFrames; i++)
        {
            yield return true;
            devices.TellMouse(Vector2.Lerp(from, to, (float)i / c_DragFrames));
        }
        yield return true;
        devices.Tell(EKey.Mouse0, false);
        yield return true;
    }
}
