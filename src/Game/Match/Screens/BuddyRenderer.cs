using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Stage;
using PawBrawl.Online.Loadouts;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Screens;

/// <summary>A buddy in its skin, standing in the scene behind the panel's area "Model".</summary>
public class BuddyRenderer : StateRenderer
{
    const float c_DissolveEffectDuration = 1;

    static readonly string[] s_Triggers = ["Interact", "Victory", "CheerfulEmote", "SadEmote"];

    string m_IDSkin = "";
    BuddyAvatarSkin? m_BuddySkin;
    Animator? m_Animator;
    DissolveEffect? m_DissolveEffect;

    public enum EAnimType { Interact, Victory, Cheerful, Sad, Count }

    /// <summary>The buddy was chosen.</summary>
    public event Action<FriendlyID>? OnSelectButtonClicked;

    /// <summary>It begins to appear, and has appeared.</summary>
    public event Action? BeforeDissolveEffectEvt, AfterDissolveEffectEvt;

    public FriendlyID? IDBuddy { get; private set; }
    public ScreenUIToWorld? Suitw { get; private set; }

    /// <summary>None until its skin is loaded.</summary>
    public SceneObject? BuddyGo { get; private set; }
    public Pedestal? Pedestal { get; private set; }

    /// <summary>What it does now and then while it stands there.</summary>
    public SpecialIdle? SpecialIdle { get; private set; }

    public void Initialize(BuddySlot slot, Action<bool>? onLoaded = null) => Initialize(FriendlyID.Get(slot.IDBuddy ?? ""), FriendlyID.Get(slot.IDSkin ?? ""), onLoaded);

    /// <param name="skin">None for its usual looks.</param>
    public void Initialize(FriendlyID? buddy, FriendlyID? skin, Action<bool>? onLoaded = null)
    {
        IDBuddy = buddy;
        m_IDSkin = skin?.ToString() is { Length: > 0 } id ? id : buddy?.ToString() ?? "";
        if (buddy != null) Generate3DMesh(onLoaded);
    }

    /// <summary>On a pedestal, in what it wears in the player's team.</summary>
    public void GenerateBuddy(FriendlyID buddy) =>
        Initialize(buddy, FriendlyID.Get(BuddiesGameTeamDataManager.Instance.GetBuddyInTeam(buddy)?.IDSkin), _ =>
        {
            GeneratePedestal(null, play: true);
            Pedestal.Live()?.TurnAway();
        });

    /// <summary>Does nothing while there is one already.</summary>
    public void Generate3DMesh(Action<bool>? onLoaded)
    {
        if (Suitw == null || BuddyGo != null) return;
        var buddy = IDBuddy;
        if (m_IDSkin.Length == 0) TQLog.Warning($"Skin cannot be found in catalog. buddy: {IDBuddy}");
        else if (PawBrawlRessourcesHelper.GetBuddyPrefab(IDBuddy!.ToString()) is { } template) AssetLoader.LoadAssetPackageAsync(EBundle.BuddySkinInLobby, success =>
        {
            // Another one may be wanted by now.
            if (success && BuddyGo == null && buddy == IDBuddy && Suitw.Live() is { } place) Show(place, template);
            onLoaded?.Invoke(success);
        }, persistent: true);
    }

    public void Destroy3DMesh(bool destroyPedestal)
    {
        Suitw.Live()?.DestroyGameObject();
        BuddyGo = null;
        if (destroyPedestal) Pedestal.Live()?.Object.Destroy();
    }

    /// <summary>None without a model.</summary>
    public SceneObject? GeneratePedestal(Action? onEndAnimation, bool play)
    {
        if (BuddyGo == null || (Pedestal = PawBrawlRessourcesHelper.GeneratePedestal("Pedestal")) == null) return null;
        Pedestal.AddObject(BuddyGo);
        if (play) Pedestal.PlayScalingAnimation(onEndAnimation);
        return Pedestal.Object;
    }

    /// <summary>The pedestal grows, then the buddy appears on it.</summary>
    public void PlayPedestalAnim(Action? onEndAnimation)
    {
        if (Pedestal == null) return;
        m_DissolveEffect.Live()?.InitializeEffect();
        Pedestal.PlayScalingAnimation(() =>
        {
            m_DissolveEffect.Live()?.Play(c_DissolveEffectDuration);
            onEndAnimation?.Invoke();
        });
    }

    /// <param name="skin">None or empty for its usual looks.</param>
    public void UpdateSkin(string? skin)
    {
        m_IDSkin = string.IsNullOrEmpty(skin) ? IDBuddy?.ToString() ?? "" : skin;
        if (m_BuddySkin == null) return;
        m_BuddySkin.LoadSkin(m_IDSkin);
        m_DissolveEffect.Live()?.Play(c_DissolveEffectDuration);
    }

    public void PlayAnimation(EAnimType animation)
    {
        if (animation is >= 0 and < EAnimType.Count) m_Animator.Live()?.SetTrigger(s_Triggers[(int)animation]);
    }

    public void setActivate(bool active) => BuddyGo.Live()?.SetActive(active);

    public virtual void TriggerEvent()
    {
        if (IDBuddy != null) OnSelectButtonClicked?.Invoke(IDBuddy);
    }

    public override void Shutdown()
    {
        Suitw.Live()?.DestroyGameObject();
        base.Shutdown();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        Suitw = Root!.Find("Model")?.GetOrAdd<ScreenUIToWorld>();
        if (Suitw != null) Suitw.OnSingleTapped += TriggerEvent;
    }

    void Show(ScreenUIToWorld place, SceneObject template)
    {
        BuddyGo = place.CreateGameObject(template, addDissolveEffect: true);
        if (BuddyGo == null) return;
        (m_BuddySkin, m_Animator, m_DissolveEffect) = (BuddyGo.GetOrAdd<BuddyAvatarSkin>(), BuddyGo.GetBelow<Animator>(), BuddyGo.Get<DissolveEffect>());
        SpecialIdle = BuddyGo.GetOrAdd<SpecialIdle>();
        m_Animator.IsValid("BuddyRenderer.m_Animator");
        m_BuddySkin.LoadSkin(m_IDSkin);
        BeforeDissolveEffectEvt?.Invoke();
        m_DissolveEffect.Live()?.Play(c_DissolveEffectDuration, () => AfterDissolveEffectEvt?.Invoke());
    }
}
