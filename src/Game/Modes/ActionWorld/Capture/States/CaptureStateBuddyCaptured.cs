using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Walking;
using PawBrawl.Modes.ActionWorld.Bag;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>The creature is the player's: it is saved first, then celebrated.</summary>
public sealed class CaptureStateBuddyCaptured(Capture capture) : CaptureState(capture, ECaptureState.BuddyCaptured)
{
    const string c_PathCaptured = "Capture/Caught", c_Cheers = "Victory";
    const float c_BuddyMinifiedScale = 0.5f, c_BulletTimeScale = 0.01f, c_BulletTimeTime = 1, c_BulletTimeCameraRotation = 360;
    const float c_BulletTimeCameraDistanceStart = 14, c_BulletTimeCameraDistanceEnd = 8, c_LongSwing = 2, c_ColorTime = 0.25f;

    /// <summary>Seconds that the two are seen together, and how fast the creature grows for it.</summary>
    const float c_Cheering = 1.6f, c_LongestMoment = 8, c_Grows = 6;

    float m_WaitTime;
    Vector3 m_BuddyScale;
    SceneObject? m_FXPreparation, m_Moment;
    bool m_IsNewSpecies, m_IsOldest;
    int m_Points;

    public override void Enter()
    {
        base.Enter();
        // One file tells of both: whoever ends the program now has neither the net left nor lost the creature.
        Capture.UseNet();
        AddBuddyToVoduzInventory();
        m_WaitTime = 0;
        m_BuddyScale = Buddy.Object.LocalScale;
        MicroState = null;
        Capture.CaptureUI.LifeBar.OnReduceLifeEnd += Capture.FadeOutUI;
        if (!WaitForNet(c_LongSwing)) Capture.StopCapture();
    }

    public override void Exit()
    {
        base.Exit();
        Capture.CaptureUI.LifeBar.OnReduceLifeEnd -= Capture.FadeOutUI;
        m_Moment.Live()?.Destroy();
    }

    protected override void OnNetTouchBuddy()
    {
        Capture.CaptureUI.LifeBar.ChangeColorFactorLastLifeBar(c_ColorTime);
        Capture.CaptureUI.LifeBar.RefreshLifeBar(reduceLifeOverTime: true);
        Capture.SetTimeScale(c_BulletTimeScale, immediate: true);
        CreateFX("FX/CaptureFXContact");
        Play(EFmodEvent.Capture_BuddyCapturedSFX);
        Buddy.Object.LocalScale = m_BuddyScale * c_BuddyMinifiedScale;
        Capture.FocusCameraOnBuddy();
        Capture.CameraDistance = c_BulletTimeCameraDistanceStart;
        MicroState = MS_BulletTime;
    }

    /// <summary>Without an id nobody could find it again.</summary>
    void AddBuddyToVoduzInventory()
    {
        if (Buddy.BuddyData is not { ID: { Length: > 0 } } caught) return;
        FirstVisit.Begin();
        var same = DataManager.MyPlayerBuddies.FindAll(other => other.Species == caught.Species);
        (m_IsNewSpecies, m_IsOldest) = (same.Count == 0, same.TrueForAll(other => other.Age < caught.Age));
        var rules = SettingsRSD.Instance;
        m_Points = m_IsNewSpecies ? rules.KnowledgePointsNewSpecies : m_IsOldest ? rules.KnowledgePointsOldestYet : rules.KnowledgePointsCatch;
        DataManager.SetData(caught with { OwnerID = DataManager.MyPlayerID });
        BuddyMarket.Gain(m_Points);
        ProgressionSave.ApplySave();
        TQLog.Info($"Caught a {caught.Species} of {caught.Age} stars.");
    }

    /// <summary>Once around the two, and nearer.</summary>
    void MS_BulletTime()
    {
        Capture.CameraAngle += c_BulletTimeCameraRotation * RealDelta;
        Capture.CameraDistance -= (c_BulletTimeCameraDistanceStart - c_BulletTimeCameraDistanceEnd) * RealDelta / c_BulletTimeTime;
        if ((m_WaitTime += RealDelta) <= c_BulletTimeTime) return;
        Capture.SetTimeScale(1, immediate: false);
        Capture.Frame(Capture.EShot.Cheer);
        Capture.LookFromTheSide();
        m_FXPreparation = CreateFX("FX/CaptureFXPreparation");
        if (m_FXPreparation != null) m_FXPreparation.Rotation = Angles.ToRotation(0, Capture.CameraAngle, 0);
        m_Moment = ShowMoment();
        Play(EFmodEvent.Capture_BuddyCaptured1);
        // Both laugh at the player.
        foreach (var body in (RigidBodyWrapper[])[Buddy.Navigator.RigidBody, Voduz.Navigator.RigidBody]) body.Rotation = Angles.ToRotation(0, Capture.CameraAngle + 180, 0);
        Buddy.Animator.Live()?.SetTrigger(c_Cheers);
        Voduz.Animator.Live()?.SetTrigger(c_Cheers);
        MicroState = MS_Cheer;
    }

    /// <summary>Who it is, and what is new about it.</summary>
    SceneObject? ShowMoment()
    {
        var caught = Buddy.BuddyData!.Value;
        if (Capture.CreateFX(c_PathCaptured, default) is not { } moment) return null;
        string name = Localization.GetLocalizedText(caught.Species.ToString());
        moment.Find("Creature")!.Get<Image>()!.Sprite = World.Assets.Load<Sprite>($"UI/Icons/{caught.Species}");
        for (int i = 1; i <= 5; i++) moment.Find($"Star{i}")!.Get<Toggle>()!.IsOn = i <= caught.Age;
        moment.Find("Record")!.Get<Text>()!.Value = m_IsNewSpecies ? Localization.GetLocalizedText("Ui_FirstOfIts", name) : m_IsOldest ? Localization.GetLocalizedText("Ui_OldestYet", name) : name;
        moment.Find("Crown")!.SetActive(m_IsOldest);
        moment.Find("NewSpecies")!.SetActive(m_IsNewSpecies);
        moment.Find("NewSpeciesText")!.Get<Text>()!.Value = Localization.GetLocalizedText("Ui_NewSpecies", DataManager.MyPlayerBuddies.DistinctBy(static buddy => buddy.Species).Count(), (int)EBuddy.Count);
        moment.Find("PointsText")!.Get<Text>()!.Value = $"+{m_Points}";
        moment.Find("Wish")!.Get<Text>()!.Value = NextWish.Say();
        moment.Find("Continue")!.Get<Button>()!.Clicked += GoOn;
        return moment;
    }

    void MS_Cheer()
    {
        Buddy.Object.LocalScale = Vector3.Lerp(Buddy.Object.LocalScale, m_BuddyScale, Math.Min(1, c_Grows * RealDelta));
        m_WaitTime += RealDelta;
        var devices = World.Get<InputDevices>();
        if (m_WaitTime > c_BulletTimeTime + c_LongestMoment || devices.WentDown(EKey.E) || devices.WentDown(EKey.JoystickButton0)) GoOn();
        if (m_Moment == null) MicroState = MS_FadeOutBuddy;
    }

    /// <summary>Not before it was seen: the last press may still have been for the catch.</summary>
    void GoOn()
    {
        if (m_WaitTime > c_BulletTimeTime + c_Cheering) m_Moment.Live()?.Destroy();
    }

    void MS_FadeOutBuddy()
    {
        float scale = Buddy.Object.LocalScale.X - 2 * RealDelta;
        Buddy.Object.LocalScale = new(Math.Max(scale, float.Epsilon));
        if (scale > 0) return;
        m_FXPreparation.Live()?.Destroy();
        MicroState = null;
        Capture.StopCapture();
        Buddy.Object.Destroy();
    }
}
