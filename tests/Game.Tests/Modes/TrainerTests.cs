/*
 * Places a trainer six units from the player and records the states he passes through until he
 * engages or six seconds have gone by. Facing the player he goes through the whole chain; turned
 * by 180 degrees he stays at Observe.
 */
using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Control;
using PawBrawl.Modes.ActionWorld.Trainers;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>Somebody who wants a duel, and the player on a flat floor.</summary>
public sealed class TrainerTests : AvatarOutThere
{
    public TrainerTests()
    {
        DataManager.InitFakeDatabase();
        World.Assets.Load<SceneObject>("ActionWorld/Hud/IOName")!.Copy(new SceneObject("Canvas").Add<Canvas>().Object).Add<IOName>();
    }

    /// <summary>Without screens every question is answered with yes.</summary>
    [Theory]
    [InlineData(0, "Observe Notice Approach EngageBattle")]
    [InlineData(180, "Observe")]
    public void Who_comes_into_his_sight_is_stopped_and_asked(float turn, string states)
    {
        var trainer = TrainersHandler.GenerateTrainer(new TrainerData { ID = "T", ReadyToBattle = true, DisplayName = "Bruno", Land = EGameScene.ActionWorld }, new(0, 0, -6), Angles.ToRotation(0, turn, 0))!;
        var seen = new List<string>();
        double ends = World.Clock.Time + 6;
        var stopped = m_Avatar.Object.Position;
        m_Arena.Until(() =>
        {
            // Repeats in a row are dropped, so a state held for many frames appears once in the
            // list.
            if (trainer.StateMachine.TopStateReference?.ToString() is { } state && state != "Default" && seen.LastOrDefault() != state) seen.Add(state);
            // The player pushes sideways from the moment he is noticed; unless he is held, he
            // drifts beyond the 0.5 allowed below.
            if (seen.LastOrDefault() == "Notice") PlayerControls.Move = Vector2.UnitX;
            if (seen.LastOrDefault() == "Approach") stopped = m_Avatar.Object.Position;
            // For the trainer who looks away, the deadline is the expected end.
            return World.Clock.Time > ends || seen.LastOrDefault() == "EngageBattle";
        });
        Assert.Equal(states, string.Join(' ', seen));
        Assert.InRange(stopped.Length(), 0, 0.5f);
    }
}
