using System.Numerics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Bodies;

/// <summary>Knows whose colliders are inside a trigger below it, called "DetectorCollider". Waits for its first user.</summary>
public sealed class AWDetector : TQBehaviour
{
    readonly HashSet<AWCollider> m_EnterCollider = [];
    SceneObject m_DetectorCollider = null!;
    EPawBrawlTeam m_Team = EPawBrawlTeam.None;
    bool m_Debug;

    public event Action<AWCollider>? OnTriggerIn, OnTriggerOut;

    public SceneObject DetectorCollider => m_DetectorCollider;
    public EPawBrawlTeam Team => m_Team;

    [NotSetting]
    public bool Activated { get => m_DetectorCollider.ActiveInHierarchy; set => m_DetectorCollider.SetActive(value); }

    public void AddEnterEvent(Action<AWCollider> handler) => OnTriggerIn += handler;
    public void RemoveEnterEvent(Action<AWCollider> handler) => OnTriggerIn -= handler;
    public void AddExitEvent(Action<AWCollider> handler) => OnTriggerOut += handler;
    public void RemoveExitEvent(Action<AWCollider> handler) => OnTriggerOut -= handler;

    public void SetRange(float range) => m_DetectorCollider.LocalScale = new Vector3(range);
    public void SetTag(string tag) => m_DetectorCollider.Tag = tag;
    public void SetTeam(EPawBrawlTeam team) => m_Team = team;
    public void EnableDebug(bool debug) => m_Debug = debug;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_DetectorCollider = Object.Find("DetectorCollider")!;
        if (m_DetectorCollider.IsValid("AWDetector.DetectorCollider")) m_DetectorCollider.Add<Listener>(l => l.Detector = this);
    }

    void Enter(Collider other)
    {
        if (m_Debug) TQLog.Info($"Enter: {other.Object.Tag}");
        if (!other.Object.ActiveInHierarchy || other.Get<AWCollider>() is not { } entered || !m_EnterCollider.Add(entered)) return;
        entered.OnAWColliderDisable += DisableCollider;
        OnTriggerIn?.Invoke(entered);
    }

    void Exit(Collider other)
    {
        if (m_Debug) TQLog.Info($"Exit: {other.Object.Tag}");
        if (other.Get<AWCollider>() is { } left) DisableCollider(left);
    }

    /// <summary>Who is switched off inside has left, and leaves once.</summary>
    void DisableCollider(AWCollider left)
    {
        if (!m_EnterCollider.Remove(left)) return;
        left.OnAWColliderDisable -= DisableCollider;
        OnTriggerOut?.Invoke(left);
    }

    /// <summary>Sits on the trigger, which tells only components of its own object.</summary>
    sealed class Listener : Component
    {
        [NotSetting] public AWDetector Detector { get; set; } = null!;

        protected override void OnTriggerEnter(Collider other) => Detector.Enter(other);
        protected override void OnTriggerExit(Collider other) => Detector.Exit(other);
    }
}
