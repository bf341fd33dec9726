using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Bodies.Brains;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies;

/// <summary>A creature: an avatar's companion, one that lives in the wild, one called into an arena, or a card's.</summary>
public sealed class BuddyManager : ActionWorldObject
{
    const string c_ColliderName = "DetectorCollider", c_Territory = "Territory", c_PathBuddyStats = "UI/BuddyStats";

    Animator? m_Animator;
    AWPosition? m_AWPosition;

    public EBuddy BuddyType { get; set; } = EBuddy.None;

    /// <summary>Lives in a territory of its own.</summary>
    public bool Wild { get; set; }

    /// <summary>Never goes anywhere by itself.</summary>
    [Setting] public bool Immobile { get; private set; }

    /// <summary>Without a brain: a card moves it.</summary>
    public bool BattleMode
    {
        get;
        set
        {
            field = value;
            if (!value || IA == null) return;
            ComponentContainer.RemoveTQComponent(IA);
            IA = null;
        }
    }

    public Navigator Navigator { get; private set; } = null!;

    /// <summary>None in battle mode.</summary>
    public IA? IA { get; private set; }
    public Animator? Animator => m_Animator.Live();
    public BattleAnimationEventListener? BattleAnimationEventListener { get; private set; }

    /// <summary>How attacks and zones find it; none until it is built.</summary>
    public AWCollider? DetectorCollider { get; private set; }

    /// <summary>Its record, or what that will be once it is caught; none in an arena.</summary>
    public BuddyData? BuddyData { get; private set; }

    /// <summary>What the player reads above it; none for those that he does not catch.</summary>
    public BuddyStats? Stats { get; private set; }

    /// <summary>Whom it follows.</summary>
    public AWPosition? Position => m_AWPosition.Live();

    public void FollowSomething(AWPosition slots)
    {
        m_AWPosition = slots;
        IA?.Brain.FollowSomething(slots);
    }

    public void SetBuddyData(BuddyData data) => BuddyData = data;

    public void BuildBuddyStats()
    {
        if (Stats != null || AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, c_PathBuddyStats).Live()?.Copy(keepName: true).Get<BuddyStats>() is not { } built) return;
        AddToSelfCanvas(built);
        built.Initialize(this);
        Stats = built;
    }

    internal void SetFocus(bool focused)
    {
        if (focused) BuildBuddyStats();
        if (Stats.Live() is not { } stats) return;
        if (focused) stats.Focused();
        else stats.Unfocused();
    }

    /// <summary>Follows or patrols, as it was set up.</summary>
    public void SetupMobility()
    {
        if (Immobile || BattleMode) return;
        if (Position is { } slots) IA!.Brain.FollowSomething(slots);
        if (!Wild) return;
        BuildTerritory();
        IA!.Brain.PatrolInsideTerritory();
    }

    public void BuildTerritory()
    {
        var territory = new SceneObject(c_Territory, Object).Add<NavigableTerritory>();
        territory.GenerateTerritory(Object.Position, Navigator.NavConf);
        if (IA != null) IA.Territory = territory;
    }

    /// <param name="radius">Units on the ground within which it is found.</param>
    public AWCollider? BuildDetectorCollider(string tag, float radius)
    {
        if (PawBrawlRessourcesHelper.LoadCollider(c_ColliderName).Live()?.Copy(Object, keepName: true) is not { } o || o.Get<AWCollider>() is not { } built) return null;
        (o.LocalPosition, o.LocalScale, o.Rotation, o.Tag) = (Vector3.Zero, new Vector3(radius), Quaternion.Identity, tag);
        (built.ActionWorldObject, built.Networker) = (this, Get<EntityNetworker>());
        return DetectorCollider = built;
    }

    public void InitNavigator()
    {
        Navigator = ComponentContainer.AddTQComponent<Navigator>().Init(Object, NavConfRSD.GetConf(BuddyType), smoothDirection: true);
        Navigator.Animator = m_Animator;
    }

    protected override void OnCreate()
    {
        m_Type = EObjectType.Buddy;
        base.OnCreate();
        m_Animator = Object.GetBelow<Animator>(includeInactive: true);
        BattleAnimationEventListener = Object.GetBelow<BattleAnimationEventListener>(includeInactive: true);
        BattleAnimationEventListener.IsValid("BuddyManager.BattleAnimationEventListener");
        InitNavigator();
        if (!BattleMode) IA = ComponentContainer.AddTQComponent<IA>().Init(this, Navigator);
    }

    protected override void OnStart()
    {
        base.OnStart();
        SetupMobility();
    }
}
