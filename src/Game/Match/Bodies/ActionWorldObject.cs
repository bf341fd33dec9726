using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies;

/// <summary>
/// Base of everything that lives in an arena or in the world: avatars, buddies, crystals, doors. It knows its kind, is
/// found by others, and hears who comes into its trigger.
/// </summary>
public abstract class ActionWorldObject : TQBehaviour
{
    const float c_AlwaysSeen = 0.2f, c_NotBeforeTarget = 1, c_SortSteps = 100;

    const string c_PathWorldCanvas = "UI/ActionWorldCanvas", c_DynamicLayer = "DynamicLayer";

    static readonly List<ActionWorldObject> s_AllObject = [];
    static int s_UID;

    int m_SortValue;
    ActionWorldCanvas? m_ActionWorldCanvas;

    /// <summary>Set by each kind before the base's creation runs.</summary>
    protected EObjectType m_Type = EObjectType.None;

    public event Action? OnScreenIn, OnScreenOut;
    public event Action<EAWEvent>? OnEvent;
    public event Action<AWCollider>? OnTriggerIn, OnTriggerOut;
    public event Action? Destroyed;

    /// <summary>All that live, in the order of their creation.</summary>
    public static IReadOnlyList<ActionWorldObject> AllObject => s_AllObject;

    public EObjectType Type => m_Type;

    /// <summary>Never given twice while the program runs.</summary>
    public int UID { get; private set; }

    /// <summary>Whether its place lay inside the picture's borders when it was last looked at, also behind the camera.</summary>
    public bool OnScreen { get; private set; }

    /// <summary>Tells when others come near.</summary>
    public Detector Detector { get; private set; } = null!;

    public void AddEnterEvent(Action<AWCollider> handler) => OnTriggerIn += handler;
    public void RemoveEnterEvent(Action<AWCollider> handler) => OnTriggerIn -= handler;
    public void AddExitEvent(Action<AWCollider> handler) => OnTriggerOut += handler;
    public void RemoveExitEvent(Action<AWCollider> handler) => OnTriggerOut -= handler;

    public void FireEvent(EAWEvent what) => OnEvent?.Invoke(what);

    public void CheckOnScreen()
    {
        if (Visuals.Current.MainCamera is not { } camera) return;
        var at = camera.WorldToScreen(Object.Position);
        var size = camera.PixelSize;
        bool inside = at.X > 0 && at.X < size.X && at.Y > 0 && at.Y < size.Y;
        if (inside == OnScreen) return;
        OnScreen = inside;
        (inside ? OnScreenIn : OnScreenOut)?.Invoke();
    }

    /// <summary>World objects of some kinds around this one, nearest first; itself too if its kind is asked for.</summary>
    /// <param name="typeArray">None for all kinds.</param>
    /// <param name="noObstacle">Only those with nothing in between.</param>
    public List<ActionWorldObject> GetNearObject(float range, EObjectType[]? typeArray, bool onScreen, bool noObstacle)
    {
        var found = new List<ActionWorldObject>();
        var position = Object.Position;
        foreach (var other in s_AllObject)
        {
            if (onScreen && !other.OnScreen || typeArray != null && !IsAvailableType(typeArray, other.m_Type)) continue;
            float distance = Vector3.Distance(position, other.Object.Position);
            if (distance > range || noObstacle && distance > c_AlwaysSeen && ObstacleFound(distance, position, other.Object.Position)) continue;
            other.m_SortValue = (int)(distance * c_SortSteps);
            found.Add(other);
        }
        found.Sort(static (a, b) => a.m_SortValue.CompareTo(b.m_SortValue));
        return found;
    }

    public static bool IsAvailableType(EObjectType[] types, EObjectType kind) => Array.IndexOf(types, kind) >= 0 || Array.IndexOf(types, EObjectType.None) >= 0;

    /// <summary>The last unit before the target is left out: what stands there may be the target itself.</summary>
    public static bool ObstacleFound(float distance, Vector3 from, Vector3 to) =>
        Cast.Ray(from, to - from, distance - c_NotBeforeTarget, AWMask.CaptureObstacle, out _);

    /// <summary>A canvas of its own above the object, once.</summary>
    public void BuildSelfCanvas()
    {
        if (m_ActionWorldCanvas != null) return;
        m_ActionWorldCanvas = AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, c_PathWorldCanvas).Live()?.Copy(Object, keepName: true).Get<ActionWorldCanvas>();
        if (m_ActionWorldCanvas != null) m_ActionWorldCanvas.Object.LocalPosition = Vector3.Zero;
    }

    /// <summary>Above the object if it is made for that, else on the screen.</summary>
    public void AddToSelfCanvas(ActionWorldUI ui)
    {
        if (ui.ActionWorldCanvas) BuildSelfCanvas();
        if (!ui.ActionWorldCanvas || m_ActionWorldCanvas == null)
        {
            AddToCameraCanvas(ui);
            return;
        }
        ui.Object.SetParent(m_ActionWorldCanvas.Object, keepWorld: false);
        ui.Object.LocalPosition = Vector3.Zero;
    }

    public void AddToCameraCanvas(ActionWorldUI ui)
    {
        if (GameManager.Instance.Live()?.GameUI.Live()?.Find(c_DynamicLayer) is not { } layer)
        {
            TQLog.Error("Attached UI can't be added to GameUI.DynamicLayer", this);
            return;
        }
        ui.Object.SetParent(layer, keepWorld: false);
        ui.Object.LocalScale = Vector3.One;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        UID = s_UID++;
        if (m_Type == EObjectType.None) TQLog.Error($"{nameof(m_Type)} of the {nameof(ActionWorldObject)} '{Name}' must be set before the base creation runs");
        s_AllObject.Add(this);
        Detector = ComponentContainer.AddTQComponent<Detector>();
        Detector.OriginObject = this;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        CheckOnScreen();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        s_AllObject.Remove(this);
        Destroyed?.Invoke();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Get<AWCollider>() is { } entered) OnTriggerIn?.Invoke(entered);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (other.Get<AWCollider>() is { } left) OnTriggerOut?.Invoke(left);
    }
}
