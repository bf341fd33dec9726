using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Fighters;

/// <summary>Out in the world one of the player's buddies walks with him. Which one is remembered.</summary>
public sealed class VoduzBuddies : TQBehaviour
{
    const float c_BuddiesSpawnOffset = 2;
    const string c_SwitchEffect = "FX/CaptureFXEscaped";

    VoduzManager m_VoduzManager = null!;
    int m_ActiveBuddyIndex = -1;
    bool m_FirstSpawn = true, m_IsAway;

    /// <summary>All that the player has.</summary>
    public List<BuddyData> Buddies { get; private set; } = [];

    /// <summary>None while he walks alone.</summary>
    public BuddyManager? ActiveBuddyManager { get; private set; }

    /// <summary>The chosen one; before any choice the first of the usual kind, or simply the first.</summary>
    public BuddyData? ActiveBuddyData =>
        m_ActiveBuddyIndex >= 0 && m_ActiveBuddyIndex < Buddies.Count ? Buddies[m_ActiveBuddyIndex]
        : Buddies.Count == 0 ? null
        : Buddies[Math.Max(0, Buddies.FindIndex(static buddy => buddy.Species == DataManager.c_DefaultBuddy))];

    /// <summary>Below zero before any choice. A new one is remembered.</summary>
    [NotSetting] public int ActiveBuddyIndex
    {
        get => m_ActiveBuddyIndex;
        set
        {
            if (m_ActiveBuddyIndex == value) return;
            m_ActiveBuddyIndex = value;
            if (value >= 0 && value < Buddies.Count) ProgressionSave.ActiveBuddy = Buddies[value].ID;
        }
    }

    /// <summary>Reads again what the player has, and brings the one that he walked with last unless it is there already.</summary>
    public void InitializeBuddies()
    {
        Buddies = DataManager.MyPlayerBuddies;
        m_ActiveBuddyIndex = FindBuddy(ProgressionSave.ActiveBuddy);
        if (m_IsAway || ActiveBuddyManager.Live()?.BuddyData is { } there && there == ActiveBuddyData) return;
        SpawnBuddy(m_ActiveBuddyIndex, noEffect: true);
    }

    /// <summary>-1 when the player has none of that id.</summary>
    public int FindBuddy(string? id) => Buddies.FindIndex(buddy => buddy.ID == id);

    public void SwitchBuddy(string id)
    {
        if (FindBuddy(id) is >= 0 and var index) SpawnBuddy(index, noEffect: false);
    }

    public void SwitchBuddy(int newIndex)
    {
        if (newIndex >= 0 && newIndex < Buddies.Count) SpawnBuddy(newIndex, noEffect: false);
    }

    /// <summary>In place of the one that is there. One that rests somewhere stays where it is.</summary>
    public void SpawnBuddy(int index, bool noEffect)
    {
        ActiveBuddyIndex = index;
        ActiveBuddyManager.Live()?.Object.Destroy();
        ActiveBuddyManager = null;
        if (ActiveBuddyData is not { RestStopID: null } data || BuddyResourcesHelper.GenerateBuddyStarHollow(data.Species) is not { } buddy) return;
        buddy.SetBuddyData(data);
        ActiveBuddyManager = buddy;
        Teleport(addEffect: !noEffect && !m_FirstSpawn);
        m_FirstSpawn = false;
    }

    /// <summary>Puts it beside the player again.</summary>
    public void Teleport(bool addEffect)
    {
        if (ActiveBuddyManager.Live() is not { } buddy) return;
        buddy.Object.Place(Cast.OntoSurface(Object.Position + Object.Right * c_BuddiesSpawnOffset, AWMask.Invoker), Object.Rotation);
        if (addEffect) AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, c_SwitchEffect).Live()?.Copy(buddy.Object.Position, Quaternion.Identity);
        if (m_VoduzManager.AWPosition is { } slots) buddy.FollowSomething(slots);
    }

    /// <summary>It waits out of sight until <see cref="Activate"/>.</summary>
    public void Desactivate()
    {
        m_IsAway = true;
        ActiveBuddyManager.Live()?.Object.SetActive(false);
    }

    public void Activate()
    {
        m_IsAway = false;
        ActiveBuddyManager.Live()?.Object.SetActive(true);
        if (DataManager.Inited) InitializeBuddies();
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_VoduzManager = Get<VoduzManager>()!;
        DataManager.OnInited += InitializeBuddies;
        DataManager.OnRested += InitializeBuddies;
        if (DataManager.Inited) InitializeBuddies();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DataManager.OnInited -= InitializeBuddies;
        DataManager.OnRested -= InitializeBuddies;
    }

    /// <summary>Developers choose with the keypad.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!Main.CanCheatGame()) return;
        var keys = World.Get<InputDevices>();
        for (int i = 0; i < 7; i++)
            if (keys.WentDown(EKey.Keypad1 + i)) SwitchBuddy(i);
    }
}
