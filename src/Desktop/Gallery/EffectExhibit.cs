using System.Collections;
using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;

namespace PawBrawl.Desktop.Gallery;

/// <summary>
/// Every effect: "Effects" followed by a number shows twelve at once, each started again and again; its own name shows
/// it alone.
/// </summary>
public sealed class EffectExhibit : Exhibit
{
    const int c_OnOneSheet = 12;
    const string c_Sheet = "Effects", c_Parts = "SkillSystem/Looks/";

    static readonly string[] s_Folders = ["PawBrawl/SkillSystem/Components/FX/", "PawBrawl/" + c_Parts, "PawBrawl/Indicators/"];

    static string[] Templates => [.. World.Get<Assets>().Files
        .Where(f => f.Extension == ".xml" && s_Folders.Any(f.Address.StartsWith))
        .Select(f => f.Address).Order(StringComparer.Ordinal)];

    public override IEnumerable<string> Names
    {
        get
        {
            var templates = Templates;
            return Enumerable.Range(1, (templates.Length + c_OnOneSheet - 1) / c_OnOneSheet).Select(i => c_Sheet + i).Concat(templates.Select(NameOf));
        }
    }

    /// <summary>Parts of skills are called by their folder too: some share a name with an effect.</summary>
    static string NameOf(string template) => template.IndexOf(c_Parts, StringComparison.Ordinal) is >= 0 and var at ? template[(at + c_Parts.Length)..] : Path.GetFileName(template);

    public override void Show(string name)
    {
        var templates = Templates;
        if (name.StartsWith(c_Sheet) && int.TryParse(name[c_Sheet.Length..], out int sheet))
        {
            Stand.Build(new(0, 15, 17), new(0, 0, 0.4f), 33);
            var shown = templates.Skip((sheet - 1) * c_OnOneSheet).Take(c_OnOneSheet).ToArray();
            for (int i = 0; i < shown.Length; i++) Begin(shown[i], new((i % 4 - 1.5f) * 4.2f, 0, (i / 4 - 1) * 4.4f));
            return;
        }
        Stand.Build(new(0, 6, 8.5f), new(0, 0.7f, 0), 30);
        Begin(templates.First(t => t.EndsWith("/" + name)), Vector3.Zero);
    }

    static void Begin(string template, Vector3 at)
    {
        var holder = new SceneObject(Path.GetFileName(template)) { Position = at };
        holder.Add<Repeater>(r => r.Template = template);
    }
}

/// <summary>Makes a copy whenever the last one has ended.</summary>
public sealed class Repeater : Component
{
    const double c_Pause = 0.5;

    public string Template { get; set; } = "";

    protected override void OnStart() => StartRoutine(Repeat());

    IEnumerator Repeat()
    {
        while (World.Get<Assets>().Load<SceneObject>(Template) is { } template)
        {
            var copy = template.Copy(Object);
            while (copy != null) yield return null;
            yield return Wait.Seconds(c_Pause);
        }
    }
}
