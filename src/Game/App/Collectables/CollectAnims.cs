using System.Numerics;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Collectables;

/// <summary>Keeps icons ready that pop up where something was won and fly to its counter.</summary>
public sealed class CollectAnims : TQBehaviourManager<CollectAnims>
{
    public const int c_MaxCollectableInAnim = 100;
    const string c_Template = "Collectables/CollectAnims", c_Icon = "CollectableAnimTemplate", c_Pop = "Pop";

    static readonly ClimbingSound s_Arrival = new(EFmodEvent.Menu_Reward_TinyCrystalCollect);
    static SceneObject? s_CollectAnim;

    readonly Stack<UICollectableMover> m_Pool = new();
    UICollectableMover m_Template = null!;

    /// <summary>The one that the icons fly over.</summary>
    public Canvas? Canvas { get; private set; }

    /// <summary>False at once when the screen has no counter for it.</summary>
    /// <param name="done">True when the icon was destroyed on its way.</param>
    public static void CreateCollectAnim(ECollectableType type, Vector3 start, bool spread, Action<bool>? done)
    {
        if (CollectableInventoryManager.GetCollectableUI(type) is { } counter) Instance.CreateCollectableAnim(type, start, counter.IconCenterAnchor.Live() ?? counter.Object, spread, done);
        else done?.Invoke(false);
    }

    /// <summary>Above nearly everything.</summary>
    public static void UpdateSortingOrder()
    {
        if (s_CollectAnim != null) CanvasUtility.SetSortingOrder(s_CollectAnim, ECanvasSortingLayer.BlackFader, 0);
    }

    public void CreateCollectableAnim(ECollectableType type, Vector3 start, SceneObject target, bool spread, Action<bool>? done)
    {
        if (Reuse(start) is not { } icon)
        {
            done?.Invoke(false);
            return;
        }
        icon.Type = type;
        AnimActivator.PlayAnimations(icon.Object, c_Pop);
        new SoundEvent(EFmodEvent.Menu_Reward_TinyCrystalSpawn).Play();
        icon.DoMove(target.Position, spread, isDestroyed =>
        {
            done?.Invoke(isDestroyed);
            if (isDestroyed || icon == null) return;
            s_Arrival.Play();
            AnimActivator.PlayAnimations(icon.Object, c_Pop, mirrored: true, () => Recycle(icon));
        });
    }

    public UICollectableMover? Reuse(Vector3 start)
    {
        if (s_CollectAnim == null) Initialize();
        UICollectableMover? icon = null;
        while (icon == null && m_Pool.TryPop(out icon)) { }
        if (icon == null) icon = Instantiate(start);
        if (icon == null) return null;
        icon.Reuse();
        icon.Object.Position = start;
        return icon;
    }

    public void Recycle(UICollectableMover icon)
    {
        if (icon == null) return;
        icon.Recycle();
        m_Pool.Push(icon);
    }

    public UICollectableMover? Instantiate(Vector3 start)
    {
        if (m_Template == null) return null;
        var icon = m_Template.Object.Copy(s_CollectAnim).Get<UICollectableMover>();
        if (icon != null) icon.Object.Position = start;
        return icon;
    }

    public void Populate(int capacity)
    {
        m_Pool.Clear();
        for (int i = 0; i < capacity; i++)
            if (Instantiate(Vector3.Zero) is { } icon) Recycle(icon);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsDestroyed) return;
        Initialize();
        World.Scenes.ActiveChanged += OnSceneChanged;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        World.Scenes.ActiveChanged -= OnSceneChanged;
    }

    void OnSceneChanged(Scene before, Scene now) => CoroutineManager.DelayOneFrame(Initialize, this);

    void Initialize()
    {
        if (s_CollectAnim != null) s_CollectAnim.Destroy();
        s_CollectAnim = AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Template, instantiate: true);
        if (!s_CollectAnim.IsValid(c_Template)) return;
        if (CanvasUtility.GameCanvas is { } game && game.Object.ActiveInHierarchy) s_CollectAnim.SetParent(game.Object, keepWorld: false);
        UpdateSortingOrder();
        Canvas = CanvasUtility.RootCanvas(s_CollectAnim);
        if (FindComponent(out m_Template, c_Icon, setActive: false, root: s_CollectAnim)) Populate(c_MaxCollectableInAnim);
    }
}
