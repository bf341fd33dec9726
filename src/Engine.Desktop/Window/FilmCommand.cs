using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

/// <summary>Takes a picture every so many milliseconds of the game's time while the script goes on, to be looked through afterwards; 0 ends it.</summary>
sealed class FilmCommand : ScriptCommand
{
    /// <summary>What was not drawn before comes into view over a few frames.</summary>
    const int c_DrawnBefore = 3;

    public override string Usage => "film FOLDER MILLISECONDS";

    public override void Begin(string[] args)
    {
        var film = World.Loop.TryGet<Film>() ?? World.Loop.Add(new Film());
        (film.Folder, film.Every) = (args[0], Number(args[1]) / 1000.0);
    }

    sealed class Film : LoopSystem
    {
        double m_Next;
        int m_Drawn, m_Count;

        public string Folder = "";
        public double Every;

        protected override void BeginFrame()
        {
            if (Every <= 0 || World.Clock.RealTime < m_Next) return;
            var window = World.Get<GameWindow>();
            window.PreparesScreenshot = true;
            if (window.DrawsOnlyScreenshots && m_Drawn++ < c_DrawnBefore) return;
            window.Screenshot(Path.Combine(Folder, $"{++m_Count:00000}.jpg"));
            (window.PreparesScreenshot, m_Drawn, m_Next) = (false, 0, World.Clock.RealTime + Every);
        }
    }
}
