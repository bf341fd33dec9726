using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Collection;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Control;

namespace PawBrawl.Match.Fighters;

/// <summary>In the world: the player walks where he likes, and the nearest wild creature that he sees is in his focus.</summary>
public sealed class VoduzStateControlled(VoduzManager manager) : FSMState(EVoduzState.Controllable)
{
    const float c_SeesBuddies = 8;

    BuddyManager? m_OldBuddyStated;
    int m_DetectorFilterID;

    /// <summary>On while the player walks.</summary>
    public VoduzCamera VoduzCamera { get; } = manager.ComponentContainer.AddExistingTQComponent(new VoduzCamera(manager));

    /// <summary>None while no wild one is near.</summary>
    public BuddyManager? FocusedBuddy => m_OldBuddyStated.Live();

    public override void Enter()
    {
        base.Enter();
        manager.ShowNet(false);
        VoduzCamera.TQActive = true;
        if (DataManager.Inited) manager.VoduzBuddies.Live()?.InitializeBuddies();
        m_DetectorFilterID = manager.Detector.AddElementToDetect(new DetectFilter { Types = [EObjectType.Buddy], Distance = c_SeesBuddies, OnScreen = true }, Focus);
        manager.Detector.NoObstacle = true;
    }

    public override void Exit()
    {
        base.Exit();
        VoduzCamera.TQActive = false;
        manager.Detector.RemoveElementToDetect(m_DetectorFilterID);
        Focus(null);
    }

    public override void Update()
    {
        base.Update();
        var direction = PlayerControls.Move;
        manager.Navigator.SetMoveControl(direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction, false);
    }

    void Focus(ActionWorldObject[]? near)
    {
        var wild = near?.OfType<BuddyManager>().FirstOrDefault(static buddy => buddy.Wild);
        if (wild == m_OldBuddyStated) return;
        m_OldBuddyStated.Live()?.SetFocus(false);
        m_OldBuddyStated = wild;
        wild.Live()?.SetFocus(true);
    }
}
