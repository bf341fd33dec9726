using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Physics;
using PawBrawl.Framework.Objects;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Modes.ActionWorld.Capture.Practice;
using PawBrawl.Modes.ActionWorld.Capture.States;
using PawBrawl.Services.Routines;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>
/// Catching, to be played again and again: "Catch" with any game, creature and net; "Catch-TimingBar" and the like always the
/// same game, "Catch-TimingBar-Hard" so hard. "Catch-BuddyCaptured" and others show only how it ends.
/// </summary>
public sealed class CatchExhibit : Exhibit
{
    const string c_Any = "Catch";
    const float c_Approach = 1.6f;

    public override IEnumerable<string> Names =>
        [c_Any, .. s_Ends.Select(static end => $"{c_Any}-{end}"), .. Games.Select(static game => $"{c_Any}-{game}"), .. Games.SelectMany(static game => Difficulties.Select(difficulty => $"{c_Any}-{game}-{difficulty}"))];

    static readonly ECaptureState[] s_Ends = [ECaptureState.BuddyCaptured, ECaptureState.BuddyEscaped, ECaptureState.BuddyMissed, ECaptureState.BuddyAttack];

    static IEnumerable<ECaptureQTE> Games => Enumerable.Range(0, (int)ECaptureQTE.Count).Select(static i => (ECaptureQTE)i);
    static IEnumerable<EDifficultyQTE> Difficulties => Enumerable.Range(0, (int)EDifficultyQTE.Count).Select(static i => (EDifficultyQTE)i);

    public override void Show(string name)
    {
        GallerySheets.Open();
        ReadTexts();
        World.Get<Assets>().Load<SceneObject>("Prototype/Lawn")?.Copy(keepName: true);
        new SceneObject("Floor") { Position = new(0, -0.5f, 0) }.Add<BoxCollider>(static box => box.Size = new(60, 1, 60));
        _ = Open(name.Split('-'));
    }

    static async Task Open(string[] name)
    {
        if (await CapturePractice.Open() is { } practice) new SceneObject("Captures").Add<Captures>(captures => (captures.Practice, captures.Name) = (practice, name));
    }

    /// <summary>The next creature comes when the last one has gone.</summary>
    sealed class Captures : TQBehaviour
    {
        Capture? m_Capture;

        public CapturePractice Practice { get; set; } = null!;
        public new string[] Name { get; set; } = [];

        protected override void OnUpdate()
        {
            base.OnUpdate();
            if (m_Capture != null) return;
            var species = (EBuddy)Random.Shared.Next((int)EBuddy.Count);
            if (Name.Length == 2 && Enum.TryParse(Name[1], out ECaptureState end))
            {
                m_Capture = end == ECaptureState.BuddyAttack ? Practice.Catch(species, age: 5, ENetType.Base) : Practice.Play(ECaptureQTE.TimingBar, EDifficultyQTE.Easy, species);
                if (end != ECaptureState.BuddyAttack) CoroutineManager.DelayRealtime(c_Approach, () => m_Capture.Live()?.StateMachine.ChangeState(end), m_Capture);
            }
            else if (Name.Length == 1) m_Capture = Practice.Catch(species, Random.Shared.Next(1, 6), (ENetType)Random.Shared.Next((int)ENetType.Count));
            else m_Capture = Practice.Play(Enum.Parse<ECaptureQTE>(Name[1]), Name.Length > 2 ? Enum.Parse<EDifficultyQTE>(Name[2]) : EDifficultyQTE.Medium, species);
            Log.Info($"Gallery: {species}, {m_Capture.Difficulty}");
        }
    }
}
