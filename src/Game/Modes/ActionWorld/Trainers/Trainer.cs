using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Bodies.Brains;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Walking;

namespace PawBrawl.Modes.ActionWorld.Trainers;

/// <summary>Somebody who watches the way. When the player comes along he walks up to him and wants a duel, once.</summary>
public sealed class Trainer : ActionWorldObject
{
    const float c_Beside = 1.9f, c_Behind = 0.4f;

    readonly List<SceneObject> m_Companions = [];

    /// <summary>Two of those with whom he fights.</summary>
    [Setting] List<EBuddy> m_Buddies = [];
    Animator? m_Animator;
    InteractableTrainer m_InteractableTrainer = null!;

    /// <summary>What is known of him, and whether he still waits for a duel.</summary>
    [NotSetting] public TrainerData TrainerData { get; set; }

    /// <summary>Where he stands and looks when nobody is about.</summary>
    public (Vector3 Position, Quaternion Rotation) Post { get; private set; }
    public DynamicFSM StateMachine { get; private set; } = null!;
    public Navigator Navigator { get; private set; } = null!;

    /// <summary>Walks for him; where to, his states say.</summary>
    public IA IA { get; private set; } = null!;
    public Animator? Animator => m_Animator.Live();
    public IReadOnlyList<EBuddy> Buddies => m_Buddies;

    /// <summary>They stand at his sides while he talks.</summary>
    public void ShowBuddies(bool shown)
    {
        foreach (var companion in m_Companions) companion.Live()?.Destroy();
        m_Companions.Clear();
        if (!shown) return;
        foreach (var (i, species) in m_Buddies.Index())
        {
            if (AssetLoader.LoadAsset<SceneObject>(EBundle.Characters, $"{species}/{species}") is not { } body) continue;
            var place = Object.Position + Object.Right * (i % 2 == 0 ? -c_Beside : c_Beside) - Object.Forward * c_Behind;
            // Not in a wall or a bush.
            if (WalkableArea.Current.Live()?.Nearest(place, c_Beside, out var free) == true) place = free;
            m_Companions.Add(body.Copy(Cast.OntoSurface(place, AWMask.Invoker), Object.Rotation));
        }
    }

    protected override void OnCreate()
    {
        m_Type = EObjectType.Trainer;
        base.OnCreate();
        m_Animator = Object.GetBelow<Animator>(includeInactive: true);
        if (FindComponent(out m_InteractableTrainer, "InteractableTrainer"))
        {
            m_InteractableTrainer.OnVoduzAreaEntered += OnVoduzAreaEntered;
            m_InteractableTrainer.OnVoduzAreaExited += OnVoduzAreaExited;
        }
        Get<InteractableListener>()?.Init(EObjectType.Trainer);
        Navigator = ComponentContainer.AddTQComponent<Navigator>().Init(Object, NavConfRSD.GetConf(ECharacter.Voduz), smoothDirection: true);
        Navigator.Animator = m_Animator;
        IA = ComponentContainer.AddTQComponent<IA>().Init(this, Navigator);
        BuildStateMachine();
    }

    protected override void OnDestroyed()
    {
        ShowBuddies(false);
        base.OnDestroyed();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Post = (Object.Position, Object.Rotation);
        if (TrainerData.ReadyToBattle) IOName.CreateUIName(Object, Localization.NameOf(TrainerData.DisplayName));
    }

    void BuildStateMachine()
    {
        StateMachine = ComponentContainer.AddExistingTQComponent(new DynamicFSM("TrainerStateMachine"));
        StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        StateMachine.SetDefaultOption(FSM.EStack.Replace);
        StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (var state in (TrainerState[])[new TrainerStateDefault(this), new TrainerStateObserve(this), new TrainerStateNotice(this), new TrainerStateApproach(this), new TrainerStateProposalBattle(this), new TrainerStateEngageBattle(this)])
            StateMachine.RegisterState(state);
        StateMachine.SetState(ETrainerState.Default);
    }

    /// <summary>Nobody wants a duel with who has no buddies.</summary>
    void OnVoduzAreaEntered()
    {
        if (TrainerData.ReadyToBattle && DataManager.MyPlayerBuddies.Count > 0) StateMachine.ChangeState(ETrainerState.Observe);
    }

    /// <summary>Who is gone is forgotten. What holds the player, his states let go.</summary>
    void OnVoduzAreaExited() => StateMachine.ChangeState(ETrainerState.Default);
}
