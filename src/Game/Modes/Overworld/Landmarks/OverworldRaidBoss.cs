/*
 * Runs a boss's idle show on the map and turns a press on it into the menu for its fight. A timer
 * that restarts itself triggers each roar, and every start also opens a short burst of swirls.
 * Presses arrive through OnPointerClick, which either calls Meet or hands the event on to
 * LandPicker.
 */
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Modes.CardBattle.Menus;
using PawBrawl.Modes.Overworld.Lands;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.Overworld.Landmarks;

/// <summary>A boss on its storm. It roars from time to time; whoever presses it may fight it.</summary>
public sealed class OverworldRaidBoss : TQBehaviour, IPointerClick, IDragBegin
{
    const float c_MinDelayRoar = 5, c_MaxDelayRoar = 10, c_SwirlDuration = 2, c_DefaultSwirlEmitionRatio = 0, c_RoarSwirlEmitionRatio = 5, c_BossScaleRatio = 0.06f;

    Animator? m_Animator;
    TQTimer m_RoarTimer = null!;
    Particles? m_SwirlsFX;
    float m_SwirlsRate;

    /// <summary>
    /// The spawner sets this only after it has added the component; Meet passes it to the menu.
    /// </summary>
    [NotSetting] public BossData BossData { get; set; }

    /// <summary>Opens the way into the fight.</summary>
    public void Meet()
    {
        // Whoever thinks about a fight looks it in the face.
        if (CameraManager.Instance.GetVirtualCamera(ECameraType.FocusRaidBoss).Live()?.Get<CameraOrbit>() is { } shot) shot.Heading = Object.Rotation.ToAngles().Y;
        // Without an active sub state machine no menu opens, though the camera's heading has
        // already been set.
        if (GameAppState.ActiveSubFsm is { } fsm) StartBossBattleMenuState.Show(fsm, BossData, Object);
    }

    /// <summary>Whoever chooses a land means the one behind it.</summary>
    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (ORBShipMoveController.IsFree) Meet();
        else LandPicker.Pick(e);
    }

    /// <summary>Whoever drags turns the view, which presses nothing.</summary>
    void IDragBegin.OnDragBegin(PointerEvent e) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Comes before StartRoarTimer, which already changes the emission rate read here.
        CreateFX();
        m_Animator = Object.GetBelow<Animator>();
        m_Animator.IsValid("OverworldRaidBoss.Animator");
        m_RoarTimer = ComponentContainer.AddTQComponent<TQTimer>();
        (m_RoarTimer.OnEnd, m_RoarTimer.CallOnEndAtShutdown) = (OnRoarTimerEnd, false);
        StartRoarTimer();
        // Multiplies the scale that the body came with, so 1 becomes 0.06 and differences in size
        // between bosses remain.
        Object.LocalScale *= c_BossScaleRatio;
    }

    void CreateFX()
    {
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.Overworld, "RaidBossFX").Live()?.Copy(Object, keepName: true) is not { } effects) return;
        m_SwirlsFX = effects.Find("Swirls")?.Get<Particles>();
        // Keeps the effect's own rate, since the multiplier 0 wipes it from the particles. With a
        // rate of 10, rest gives 0 and a burst 50.
        m_SwirlsRate = m_SwirlsFX.Live()?.Rate ?? 0;
        SetSwirlsEmissionRateMult(c_DefaultSwirlEmitionRatio);
    }

    void OnRoarTimerEnd()
    {
        m_Animator.Live()?.SetTrigger("Roar");
        StartRoarTimer();
    }

    void StartRoarTimer()
    {
        // The shortest wait of 5 seconds outlasts the 2 seconds of swirls, so a burst has ended
        // before the next begins.
        m_RoarTimer.StartTimer(Lehmer.Range(c_MinDelayRoar, c_MaxDelayRoar));
        SetSwirlsEmissionRateMult(c_RoarSwirlEmitionRatio);
        CoroutineManager.Delay(c_SwirlDuration, () => SetSwirlsEmissionRateMult(c_DefaultSwirlEmitionRatio), owner: this);
    }

    void SetSwirlsEmissionRateMult(float ratio)
    {
        if (m_SwirlsFX != null) m_SwirlsFX.Rate = m_SwirlsRate * ratio;
    }
}
