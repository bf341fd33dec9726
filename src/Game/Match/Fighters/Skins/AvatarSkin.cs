using PawBrawl.Backend.Requests;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using PawBrawl.Match.Units;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;

namespace PawBrawl.Match.Fighters.Skins;

/// <summary>
/// Dresses an avatar, and follows what it wears: only what has changed is made anew, and nothing comes off before the new piece can be
/// seen. The pieces hang below "BodyParts" and bend with its bones.
/// </summary>
public sealed class AvatarSkin : TQBehaviour
{
    const string c_BodyParts = "BodyParts", c_HairTop = "_Top", c_Lobby = "_Lobby", c_InGame = "_InGame", c_BaseColor = "_BaseColor", c_PrimaryColor = "_PrimaryColor", c_Eyes = "Eyes", c_Old = "?";

    readonly Dictionary<EAvatarSkinBodyPart, Piece> m_BodyParts = [];
    readonly List<SkinData> m_Heard = [];
    int m_Version;
    bool m_IsWaiting;

    /// <param name="Renderers">Each with how many materials are its own: they come first, then what lies over the whole body.</param>
    sealed record Piece(string Item, SceneObject Model, (MeshRenderer Renderer, int Own)[] Renderers);

    /// <summary>After each time that <see cref="SetSkinAndLoadAssets"/> has dressed it.</summary>
    public event Action? OnAvatarSkinLoaded;

    public EDebugSkinMode DebugSkinMode { get; set; }

    /// <summary>From the soles to the hair, in units; what it wears does not count.</summary>
    public float HeightModel { get; set; } = 1.5f;

    /// <summary>Seen from near, as in menus; not so in a match.</summary>
    public bool UseLobbyModel { get; set; } = true;

    /// <summary>What it wears. Its pieces have to be there: otherwise ask with <see cref="SetSkinAndLoadAssets"/>.</summary>
    [NotSetting]
    public AvatarSkinConfigData? Skin
    {
        get;
        set
        {
            if (field != null) field.OnUpdated -= OnSkinChanged;
            field = value;
            if (!value.IsValid("skinConfig")) return;
            value.OnUpdated += OnSkinChanged;
            LoadSkinConfig(value);
        }
    }

    EBundle Package => UseLobbyModel ? EBundle.AvatarSkinInLobby : EBundle.AvatarSkinInGame;

    EModelDetail Detail => UseLobbyModel ? EModelDetail.Lobby : EModelDetail.Match;
    bool IsShown => !m_IsWaiting && IsBuilt(Object);

    /// <summary>What it shows, by place.</summary>
    public IReadOnlyDictionary<EAvatarSkinBodyPart, SkinData>? DisplayedSkinItems => Skin?.SkinItems;

    public static string GetSkinPath(string friendlyId, bool useLobbyModel = true) => friendlyId + (useLobbyModel ? c_Lobby : c_InGame);

    /// <summary>Calls back when everything can be seen: false when pieces are missing or it was dressed anew meanwhile.</summary>
    public void SetSkinAndLoadAssets(AvatarSkinConfigData config, Action<bool>? onDone = null)
    {
        int version = ++m_Version;
        // Who is about to be dressed is not seen in somebody else's hair before.
        ShowUsual(false);
        if (AssetLoader.IsAssetPackageLoaded(Package)) Dress(isLoaded: true);
        else AssetLoader.LoadAssetPackageAsync(Package, Dress, persistent: true);

        void Dress(bool isLoaded)
        {
            if (!isLoaded || this == null || version != m_Version)
            {
                if (!isLoaded && this != null) ShowUsual(true);
                onDone?.Invoke(false);
                return;
            }
            Skin = config;
            OnAvatarSkinLoaded?.Invoke();
            if (onDone != null) CoroutineManager.DelayUntil(() => this == null || version != m_Version || IsShown, () => onDone(this != null && version == m_Version && IsWhole(config)), mode: ECoroutinePersistanceMode.Persistent);
        }
    }

    /// <summary>Dresses it anew in what it wears. Does nothing as long as it wears nothing.</summary>
    /// <param name="reload">Also what has not changed.</param>
    public void LoadSkinAssets(Action<bool>? onDone, bool reload)
    {
        if (Skin == null) return;
        if (reload)
            foreach (var (part, piece) in m_BodyParts.ToArray()) m_BodyParts[part] = piece with { Item = c_Old };
        SetSkinAndLoadAssets(Skin, onDone);
    }

    public void ForceReload() => LoadSkinAssets(null, reload: true);

    /// <summary>Until it is dressed anew: a piece that comes later lacks the component.</summary>
    public void AddComponentOnEachBodyPart<T>() where T : Component, new()
    {
        foreach (var piece in m_BodyParts.Values) piece.Model.GetOrAdd<T>();
    }

    public void RemoveComponentOnEachBodyPart<T>() where T : Component
    {
        foreach (var piece in m_BodyParts.Values) piece.Model.Get<T>().Live()?.Destroy();
    }

    /// <summary>As its mode says, by chance without one.</summary>
    /// <param name="seed">The same words give the same looks.</param>
    public void GenerateRandomSkin(Action<bool>? onDone = null, string? seed = null) => SetSkinAndLoadAssets(GetRandomSkin(seed), onDone);

    public AvatarSkinConfigData GetRandomSkin(string? seed = null) => DebugSkinMode switch
    {
        EDebugSkinMode.Default => AvatarSkinConfigData.GenerateDefaultSkin(),
        EDebugSkinMode.PseudoRandom_BackendID => AvatarSkinConfigData.GenerateRandomSkin(ClientPlayFabManager.IsLogged ? ClientPlayFabManager.PlayFabId : Device.UniqueIdentifier),
        EDebugSkinMode.PseudoRandom_NetworkPlayerSeed => AvatarSkinConfigData.GenerateRandomSkin(Object.GetAbove<VoduzNetworker>()?.PlayerSeed),
        _ => AvatarSkinConfigData.GenerateRandomSkin(seed),
    };

    /// <summary>In a match everybody is dressed, but a frame after he has come.</summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        if (Object.GetAbove<VoduzNetworker>() != null) ShowUsual(false);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (Skin == null && DebugSkinMode != EDebugSkinMode.None) GenerateRandomSkin();
    }

    protected override void OnDestroyed()
    {
        if (Skin != null) Skin.OnUpdated -= OnSkinChanged;
        Hear([]);
        base.OnDestroyed();
    }

    /// <summary>What the template wears, until it is dressed for the first time.</summary>
    void ShowUsual(bool isVisible)
    {
        if (m_BodyParts.Count > 0 || Object.Find(c_BodyParts) is not { } usual) return;
        foreach (var renderer in usual.GetAll<MeshRenderer>(includeInactive: true)) renderer.Enabled = isVisible;
    }

    SceneObject? TemplateOf(string item) => AssetLoader.LoadAsset<SceneObject>(Package, GetSkinPath(item, UseLobbyModel));

    /// <summary>Asks for what is not built yet.</summary>
    bool CanBeSeen(AvatarSkinConfigData config)
    {
        bool isBuilt = true;
        foreach (var piece in config.SkinItems.Values) isBuilt &= piece.SkinItemID.Length == 0 || TemplateOf(piece.SkinItemID) is not { } template || IsBuilt(template);
        return isBuilt;
    }

    bool IsBuilt(SceneObject model)
    {
        bool isBuilt = true;
        foreach (var renderer in model.GetAll<MeshRenderer>()) isBuilt &= renderer.Model.Length == 0 || renderer.MeshAt(Detail) != null;
        return isBuilt;
    }

    bool IsWhole(AvatarSkinConfigData config) => config.SkinItems.All(entry => entry.Value.SkinItemID.Length == 0 || m_BodyParts.ContainsKey(entry.Key));

    void OnSkinChanged(Entity entity) => LoadSkinConfig(Skin!);

    void LoadSkinConfig(AvatarSkinConfigData config)
    {
        if (m_IsWaiting || Object.Find(c_BodyParts) is not { } root) return;
        if (!World.Options.Headless && !CanBeSeen(config))
        {
            m_IsWaiting = true;
            CoroutineManager.DelayUntil(() => this == null || Skin == null || CanBeSeen(Skin), () =>
            {
                m_IsWaiting = false;
                if (this != null && Skin != null) LoadSkinConfig(Skin);
            }, mode: ECoroutinePersistanceMode.Persistent);
            return;
        }
        var coats = CoatsOf(root);
        if (m_BodyParts.Count == 0)
            foreach (var usual in root.Children.ToArray()) usual.DestroyNow();
        bool hasChanged = false;
        for (var part = EAvatarSkinBodyPart.Hair; part < EAvatarSkinBodyPart.Count; part++)
        {
            string item = config.SkinItems.GetValueOrDefault(part)?.SkinItemID ?? "";
            if ((m_BodyParts.GetValueOrDefault(part)?.Item ?? "") == item) continue;
            hasChanged = true;
            if (m_BodyParts.Remove(part, out var old)) old.Model.DestroyNow();
            if (item.Length > 0) LoadBodyPart(part, item, root, coats);
        }
        foreach (var (part, piece) in m_BodyParts) HandleColor(config, part, piece);
        Hear(config.SkinItems.Values);
        if (!hasChanged) return;
        HandleHiddenBodyParts(config);
        Object.SetLayer(Object.Layer);
        Get<Animator>()?.Rebind();
    }

    void LoadBodyPart(EAvatarSkinBodyPart part, string item, SceneObject root, Material[] coats)
    {
        if (TemplateOf(item) is not { } template) return;
        var model = template.Copy(root, keepName: true);
        var renderers = new List<(MeshRenderer, int)>();
        foreach (var renderer in model.GetAll<MeshRenderer>(includeInactive: true))
        {
            renderers.Add((renderer, renderer.Materials.Length));
            renderer.SharedMaterials = [.. renderer.Materials, .. coats];
        }
        m_BodyParts[part] = new(item, model, [.. renderers]);
    }

    /// <summary>Hair colours the brows too; eyes and skin show wherever a piece leaves them free.</summary>
    static void HandleColor(AvatarSkinConfigData config, EAvatarSkinBodyPart part, Piece piece)
    {
        // Effects may have given it other copies meanwhile.
        foreach (var material in piece.Renderers.SelectMany(static of => of.Renderer.SharedMaterials.Take(of.Own)))
        {
            if ((ColorOf(part) ?? ColorOf(EAvatarSkinBodyPart.Hair)) is { } own) material.SetColor(c_BaseColor, own);
            var shown = material.Name.StartsWith(c_Eyes) ? EAvatarSkinBodyPart.Eyes : EAvatarSkinBodyPart.Skin;
            if ((ColorOf(shown) ?? SkinColors.GetDefaultColor(shown)) is { } color) material.SetColor(c_PrimaryColor, color);
        }

        Color? ColorOf(EAvatarSkinBodyPart of) => config.SkinItems.GetValueOrDefault(of)?.Color;
    }

    /// <summary>Some pieces cover others, and high hair would come through a hat.</summary>
    void HandleHiddenBodyParts(AvatarSkinConfigData config)
    {
        foreach (var (part, piece) in m_BodyParts)
            piece.Model.SetActive(!config.SkinItems.Any(other => other.Key != part && other.Value.SkinItem?.HiddenBodyParts.Contains(part) == true));
        if (m_BodyParts.GetValueOrDefault(EAvatarSkinBodyPart.Hair) is not { } hair) return;
        foreach (var renderer in hair.Model.GetAll<MeshRenderer>(includeInactive: true))
            if (renderer.Object != hair.Model && renderer.Object.Name.Contains(c_HairTop)) renderer.Object.SetActive(!m_BodyParts.ContainsKey(EAvatarSkinBodyPart.Hat));
    }

    void Hear(IEnumerable<SkinData> choices)
    {
        foreach (var choice in m_Heard) choice.OnUpdated -= OnSkinChanged;
        m_Heard.Clear();
        m_Heard.AddRange(choices);
        foreach (var choice in m_Heard) choice.OnUpdated += OnSkinChanged;
    }

    /// <summary>What lies over the whole body, such as its team's colour, whatever it wears: no piece's own material is on all.</summary>
    static Material[] CoatsOf(SceneObject parts)
    {
        var worn = parts.GetAll<MeshRenderer>(includeInactive: true).Select(renderer => renderer.SharedMaterials).ToArray();
        return worn.Length > 0 ? [.. worn[0].Where(material => worn.All(materials => materials.Contains(material)))] : [];
    }
}
