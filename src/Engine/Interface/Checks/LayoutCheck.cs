using System.Numerics;
using System.Text.RegularExpressions;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface.Checks;

/// <summary>
/// Opens every interface template on three screens with texts a third longer than written, as other languages need them:
/// nothing may lie outside, be cut off, overlap or be too small to hit.
/// </summary>
public sealed partial class LayoutCheck : IContentCheck
{
    const float c_SmallestControl = 36, c_Slack = 1.5f;

    static readonly (int Width, int Height)[] s_Screens = [(1280, 720), (1920, 1080), (2400, 1080)];

    public string Check(Assets assets, Action<ContentError> report) => $"{Check(assets, report, s_Screens, isLonger: true)} interface templates at {s_Screens.Length} sizes";

    /// <summary>The same on the narrowest screen with the words of the language that is spoken now, as long as they are.</summary>
    public static void CheckWords(Assets assets, Action<ContentError> report) => Check(assets, report, s_Screens[..1], isLonger: false);

    /// <summary>Which of these words find no room where the game writes them while it runs.</summary>
    /// <param name="place">The text's object in the template, by its name or path.</param>
    public static IEnumerable<T> WithoutRoom<T>(Assets assets, string template, string place, IReadOnlyCollection<T> said, Func<T, string> wordsOf)
    {
        if (said.Count == 0) yield break;
        var ui = UserInterface.Current ?? World.Loop.Add(new UserInterface());
        ui.ScreenSize = new(s_Screens[0].Width, s_Screens[0].Height);
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        var text = (assets.Find(typeof(SceneObject), template, "") as SceneObject)?.Copy(canvas.Object, keepName: true).Find(place)?.Get<Text>()
            ?? throw new ArgumentException($"{template} has no text '{place}'.");
        for (var part = text.Object; part != null; part = part.Parent) part.SetActive(true);
        foreach (var words in said)
        {
            text.Value = wordsOf(words);
            ui.LayoutNow(canvas.Area);
            if (text.IsTooLong) yield return words;
        }
        canvas.Object.DestroyNow();
    }

    static int Check(Assets assets, Action<ContentError> report, (int Width, int Height)[] screens, bool isLonger)
    {
        var ui = UserInterface.Current ?? World.Loop.Add(new UserInterface());
        int templates = 0;
        foreach (var file in assets.Files.Where(f => f.Extension == ".xml").OrderBy(f => f.Name, StringComparer.Ordinal))
        {
            if (assets.Find(typeof(SceneObject), file.Address, "") is not SceneObject template || template.Get<Area>() == null) continue;
            templates++;
            var said = new HashSet<string>();
            foreach (var (width, height) in screens)
            {
                ui.ScreenSize = new(width, height);
                var canvas = new SceneObject("Canvas").Add<Canvas>();
                template.Copy(canvas.Object, keepName: true);
                foreach (var (o, fault) in Faults(ui, canvas, isLonger))
                    if (said.Add($"{o} {fault}")) report(new ContentError(file.Name, LineOf(assets, file, o), Describe(o), $"{fault} at {width}x{height}"));
                canvas.Object.DestroyNow();
            }
        }
        return templates;
    }

    static List<(SceneObject, string)> Faults(UserInterface ui, Canvas canvas, bool isLonger)
    {
        var texts = canvas.Object.GetAll<Text>();
        var faults = new List<(SceneObject, string)>();
        foreach (var text in texts)
        {
            if (!text.IsPlain && text.Value.StartsWith('@'))
            {
                string id = text.Value[1..];
                text.Value = ui.FindText(id);
                // Said once, not again in each language.
                if (text.IsEmpty && isLonger) faults.Add((text.Object, $"there is no text '{id}'"));
            }
            if (isLonger) text.Value = Lengthen(text);
        }
        ui.LayoutNow(canvas.Area);
        foreach (var text in texts)
        {
            if (text.IsEmpty || text.IsPlain) continue;
            if (text.IsTooLong) faults.Add((text.Object, "the text is cut off or wider than its area"));
            else if (IsOutside(ui, text.Object, Shown(text))) faults.Add((text.Object, "the text runs out of the screen"));
        }
        foreach (var control in canvas.Object.GetAll<Control>())
        {
            if (control.IsPassive) continue;
            if (MathF.Min(control.Area.Width, control.Area.Height) < c_SmallestControl - 0.1f)
                faults.Add((control.Object, $"{control.Area.Width:0} x {control.Area.Height:0} is too small to hit; {c_SmallestControl} is the least"));
            if (IsOutside(ui, control.Object, control.Area.WorldRect())) faults.Add((control.Object, "lies outside of the screen"));
        }
        FindOverlaps(texts, faults);
        return faults;
    }

    /// <summary>What scrolls may lie anywhere; a template that is part of a screen is judged by its screen.</summary>
    static bool IsOutside(UserInterface ui, SceneObject o, Rect rect)
    {
        if (o.GetAbove<Mask>() != null) return false;
        var screen = new Rect(0, 0, ui.ScreenSize.X, ui.ScreenSize.Y).Grow(c_Slack);
        return !screen.Contains(rect.Min) || !screen.Contains(rect.Max);
    }

    static void FindOverlaps(List<Text> texts, List<(SceneObject, string)> faults)
    {
        var seen = texts.Where(t => !t.IsEmpty && t.Color.A > 0).Select(t => (Text: t, Rect: Shown(t), Ground: GroundOf(t.Object))).ToList();
        for (int i = 0; i < seen.Count; i++)
            for (int j = i + 1; j < seen.Count; j++)
                if (ReferenceEquals(seen[i].Ground, seen[j].Ground) && seen[i].Rect.Overlaps(seen[j].Rect.Grow(-c_Slack)))
                    faults.Add((seen[j].Text.Object, $"overlaps the text '{seen[i].Text.Name}'"));
    }

    /// <summary>The box a text stands on. What lies on another one covers this, as pop-ups do.</summary>
    static SceneObject? GroundOf(SceneObject o)
    {
        for (var p = o.Parent; p != null; p = p.Parent)
            if (p.Get<Image>() is { Style: not ("" or "none") }) return p;
        return null;
    }

    /// <summary>Where its letters are; lines have room above and below that may be shared.</summary>
    static Rect Shown(Text text)
    {
        var rect = text.TextRect;
        float room = text.ShownSize * 0.2f;
        Vector3 min = text.Object.ToWorld(new(rect.X, rect.Y + room, 0)), max = text.Object.ToWorld(new(rect.Right, rect.Top - room, 0));
        return Rect.Between(new(min.X, min.Y), new(max.X, max.Y));
    }

    /// <summary>Words get longer in other languages, numbers do not.</summary>
    static string Lengthen(Text text)
    {
        string value = text.Value;
        if (text.IsPlain || !value.Any(char.IsLetter)) return value;
        string words = Marks().Replace(value, "");
        int letters = words.Count(char.IsLetter);
        return value + string.Concat(words.Where(char.IsLetter).Take(letters / 3));
    }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Marks();

    /// <summary>Of the object in its file, or of the nearest around it that is written there.</summary>
    static int LineOf(Assets assets, AssetFile file, SceneObject o)
    {
        var node = assets.Element(file.Address, "");
        foreach (string name in Describe(o).Split('/')[1..])
            if (node != null && Find(node, name) is { } deeper) node = deeper;
        return node?.Line ?? 1;
    }

    static ContentNode? Find(ContentNode node, string name)
    {
        foreach (var child in node.Children)
            if (child.Name == name || child.Name.Length == 0 && child.Tag == name) return child;
        foreach (var child in node.Children)
            if (Find(child, name) is { } found) return found;
        return null;
    }

    static string Describe(SceneObject o)
    {
        string path = o.ToString();
        return path.StartsWith("Canvas/") ? path["Canvas/".Length..] : path;
    }
}
