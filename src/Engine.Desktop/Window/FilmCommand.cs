using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

/// <summary>
/// Takes a picture every so many milliseconds of the game's time while the script goes on, to be looked through afterwards; 0 ends it. With "words", one
/// each time that the screen says something new and stands still.
/// </summary>
sealed class FilmCommand : ScriptCommand
{
    /// <summary>What was not drawn before comes into view over a few frames.</summary>
    const int c_DrawnBefore = 3;

    /// <summary>Seconds between two looks at the words: they stay for longer than that.</summary>
    const double c_Looks = 0.25;

    public override string Usage => "film FOLDER MILLISECONDS|words";

    public override void Begin(string[] args)
    {
        var film = World.Loop.TryGet<Film>() ?? World.Loop.Add(new Film());
        film.Folder = args[0];
        film.FollowsWords = args[1] == "words";
        film.Every = film.FollowsWords ? c_Looks : Number(args[1]) / 1000.0;
    }

    sealed class Film : LoopSystem
    {
        double m_Next;
        int m_Drawn, m_Count;
        string m_Seen = "", m_Shot = "";

        public string Folder = "";
        public double Every;
        public bool FollowsWords;

        protected override void BeginFrame()
        {
            if (Every <= 0 || World.Clock.RealTime < m_Next || FollowsWords && m_Drawn == 0 && !IsNew()) return;
            var window = World.Get<GameWindow>();
            window.PreparesScreenshot = true;
            if (window.DrawsOnlyScreenshots && m_Drawn++ < c_DrawnBefore) return;
            window.Screenshot(Path.Combine(Folder, $"{++m_Count:00000}.jpg"));
            (window.PreparesScreenshot, m_Drawn, m_Next) = (false, 0, World.Clock.RealTime + Every);
        }

        /// <summary>Numbers that run say nothing new.</summary>
        bool IsNew()
        {
            string words = string.Concat(World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()).SelectMany(static text => text.Value).Where(char.IsLetter));
            bool isStill = words == m_Seen;
            m_Seen = words;
            m_Next = World.Clock.RealTime + c_Looks;
            if (!isStill || words == m_Shot) return false;
            m_Shot = words;
            return true;
        }
    }
}
