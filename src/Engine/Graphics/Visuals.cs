using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Graphics.Islands;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Models.Recipes;

namespace PawBrawl.Engine.Graphics;

/// <summary>
/// Everything that can be seen, and from where. Components enter themselves here; the window's program draws from it.
/// Without a window nobody draws, and nothing else is different.
/// </summary>
public sealed class Visuals : LoopSystem
{
    const double c_LookForChanges = 1;
    const float c_Finest = 2;

    readonly Dictionary<string, ModelRecipe> m_Recipes = [];
    readonly HashSet<string> m_Missing = [];
    ModelLibrary? m_Models;
    ModelMesh? m_StandIn;
    ChangeWatch<bool>? m_Changes;

    /// <summary>The running game's, made when first asked for.</summary>
    public static Visuals Current => World.Loop.TryGet<Visuals>() ?? World.Loop.Add(new Visuals());

    /// <summary>Enabled cameras.</summary>
    public List<Camera> Cameras { get; } = [];

    /// <summary>Enabled renderers that may move.</summary>
    public List<Renderer> Renderers { get; } = [];

    /// <summary>Grows whenever one comes.</summary>
    public int RenderersVersion { get; internal set; } = 1;

    /// <summary>Enabled ones that stand still.</summary>
    public List<MeshRenderer> Scenery { get; } = [];

    /// <summary>Grows when recipes were changed while the game runs.</summary>
    public int ModelsVersion { get; private set; }

    /// <summary>Grows whenever <see cref="Scenery"/> changes.</summary>
    public int SceneryVersion { get; internal set; }

    public List<Light> Lights { get; } = [];
    public List<Island> Islands { get; } = [];

    public List<VirtualCamera> VirtualCameras { get; } = [];
    public List<CameraBrain> Brains { get; } = [];
    public List<ScreenPass> ScreenPasses { get; } = [];
    public List<Atmosphere> Atmospheres { get; } = [];
    public List<ColorFilter> ColorFilters { get; } = [];

    /// <summary>Pictures to be read back after the next drawing.</summary>
    public List<(TargetTexture From, Action<Texture> Done)> Reads { get; } = [];

    internal int CamerasRaised { get; set; }

    /// <summary>Cameras that are switched off but were asked for one picture.</summary>
    public List<Camera> Asked { get; } = [];

    /// <summary>Values that every material falls back to.</summary>
    public Material Globals { get; } = new() { Name = "Globals" };

    public Lighting Lighting { get; } = new();

    /// <summary>
    /// What the player asks for. Setting it, even to the same, also settles how finely the world is drawn from now on; so that
    /// never changes in the middle of a fight.
    /// </summary>
    public EQuality Quality
    {
        get;
        set
        {
            field = value;
            RenderScale = value == EQuality.Low ? 1 : FinestScale?.Invoke() ?? c_Finest;
        }
    } = EQuality.Medium;

    /// <summary>What the graphics card holds; the finest when nobody says. See <see cref="RenderScale"/>.</summary>
    public Func<float>? FinestScale
    {
        get;
        set
        {
            field = value;
            Quality = Quality;
        }
    }

    /// <summary>Pictures a second at most; 0 leaves it to the screen.</summary>
    public int FrameRate { get; set; }

    /// <summary>How many pictures a second the screen shows; 0 when it does not say. None without a window.</summary>
    public Func<int>? ScreenRate { get; set; }

    /// <summary>Waits for every so many pictures of the screen; 0 does not wait at all.</summary>
    public int VerticalSync { get; set; } = 1;

    /// <summary>How much finer than the screen the world is drawn, from 1 to 2.</summary>
    public float RenderScale { get; private set; } = c_Finest;

    /// <summary>In pixels; kept up to date by the window.</summary>
    public Vector2 ScreenSize { get; set; } = new(1280, 720);

    /// <summary>Writes the next finished picture of the whole screen to a .png file. None without a window.</summary>
    public Action<string>? SaveScreen { get; set; }

    /// <summary>Covers the display with the window or not, if it is told to, and says which it is. None without a window.</summary>
    public Func<bool?, bool>? FullScreen { get; set; }

    /// <summary>Asks a player who has minimised the window to come back to it, where the desktop can show that.</summary>
    public Action? CallPlayer { get; set; }

    /// <summary>Stands for the screen while somebody shows it there: who draws into it counts as drawing to the screen.</summary>
    public TargetTexture? ScreenPicture { get; set; }

    /// <summary>The enabled camera that draws to the screen first.</summary>
    public Camera? MainCamera
    {
        get
        {
            Camera? main = null;
            foreach (var camera in Cameras)
                if (camera.Target == ScreenPicture && (main == null || camera.Order < main.Order)) main = camera;
            return main;
        }
    }

    /// <summary>Cameras follow what has moved in this frame.</summary>
    protected internal override void Follow()
    {
        for (int i = 0; i < Brains.Count; i++) Brains[i].Step();
    }

    protected internal override void BeginFrame()
    {
        if (m_Models is not { } models) return;
        m_Changes ??= new(c_LookForChanges, models.HasChanges);
        if (!m_Changes.TryTake(out bool hasChanged) || !hasChanged) return;
        models.Forget();
        m_Recipes.Clear();
        m_Missing.Clear();
        ModelsVersion++;
        SceneryVersion++;
    }

    /// <summary>Without a window there is nothing to read: the pictures stay empty.</summary>
    protected internal override void EndFrame()
    {
        if (World.Options.Headless) AnswerUnseen();
    }

    /// <summary>For a game that nobody draws.</summary>
    public void AnswerUnseen()
    {
        Asked.Clear();
        Answer(static from => new Texture(from.Width, from.Height));
    }

    /// <summary>Hands out the pictures that were asked for. Whoever gets one may ask for the next, which then comes a frame later.</summary>
    public void Answer(Func<TargetTexture, Texture> read)
    {
        if (Reads.Count == 0) return;
        var reads = Reads.ToArray();
        Reads.Clear();
        foreach (var (from, done) in reads)
        {
            try { done(read(from)); }
            catch (Exception e) { Log.Error(e, done.Target); }
        }
    }

    /// <summary>All recipes below the content folder; finished meshes are kept in the data folder.</summary>
    public ModelLibrary Models => m_Models ??= new ModelLibrary(
        World.Options.ContentFolder,
        World.Options.DataFolder.Length > 0 ? Path.Combine(World.Options.DataFolder, "Models") : null);

    /// <summary>A finished mesh, or none while it is being built. One that cannot be built is logged once and gives a plain box.</summary>
    public ModelMesh? MeshOf(string model, EModelDetail detail)
    {
        var load = Models.LoadAsync(model, detail);
        // Asked first: a load that completes between the two questions would look like a failed one.
        if (!load.IsCompleted)
        {
            IsWaiting = true;
            return null;
        }
        if (load.IsCompletedSuccessfully) return load.Result;
        if (m_Missing.Add(model)) Log.Error($"The model '{model}' cannot be shown: {load.Exception!.InnerException!.Message}");
        return m_StandIn ??= StandIn.Make();
    }

    /// <summary>Something was asked for since this was last set to false that is still being built.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>The recipe itself: bones and anchors are known without building the mesh.</summary>
    public ModelRecipe RecipeOf(string model)
    {
        if (!m_Recipes.TryGetValue(model, out var recipe)) m_Recipes[model] = recipe = Models.ReadRecipe(model);
        return recipe;
    }
}

/// <summary>How much the machine is asked for.</summary>
public enum EQuality { Low, Medium }
