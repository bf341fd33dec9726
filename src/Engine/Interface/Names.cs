using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface;

/// <summary>Turns names in content files into what they stand for; a wrong one is an error there.</summary>
static class Names
{
    const string c_Icons = "UI/Icons/";

    public static void CheckBox(string name) => Check("box", name, t => t.Boxes.Keys, "none", "glow");

    public static void CheckText(string name) => Check("text style", name, t => t.Texts.Keys);

    static void Check(string kind, string name, Func<Theme, ICollection<string>> names, params ReadOnlySpan<string> others)
    {
        if (name.Length == 0 || World.Loop.TryGet<Assets>()?.Find(typeof(Theme), Theme.c_Address, "") is not Theme theme) return;
        var known = names(theme);
        if (known.Contains(name) || others.Contains(name)) return;
        var nearest = known.MinBy(k => Spelling.Distance(k, name));
        throw new FormatException($"the theme has no {kind} '{name}'; did you mean {nearest}?");
    }

    public static Sprite Icon(string name)
    {
        var assets = World.Loop.TryGet<Assets>();
        return (assets?.Find(typeof(Sprite), c_Icons + name, "") ?? assets?.Find(typeof(Sprite), name, "")) as Sprite
            ?? throw new FormatException($"there is no icon '{name}' in {c_Icons}");
    }
}
