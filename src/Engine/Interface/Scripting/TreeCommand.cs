/*
 * Finds one object by name, walks it and its children depth first into a single builder, then logs
 * everything as one entry.
 */
using System.Text;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Interface.Scripting;

/// <summary>Writes all that is below an object into the log, with places and sizes in units, and what it says.</summary>
sealed class TreeCommand : ScriptCommand
{
    public override string Usage => "tree NAME";

    public override void Begin(string[] args)
    {
        var text = new StringBuilder();
        Write(text, World.Find(args[0]) ?? throw new ArgumentException($"There is no object '{args[0]}'."), 0);
        Log.Info(text.ToString());
    }

    static void Write(StringBuilder text, SceneObject o, int depth)
    {
        text.Append(' ', depth * 2).Append(o.Name);
        if (!o.Active) text.Append(" (off)");
        if (o.Get<Area>() is { } area)
        {
            var r = area.WorldRect();
            // World places are divided by the canvas scale: at factor 2, 300 is written as 150.
            // Without a live canvas or a positive factor, the divisor is 1.
            float unit = (area.Canvas.Live()?.ScaleFactor ?? 1) is > 0 and var s ? s : 1;
            text.Append($"  {r.X / unit:0.#},{r.Y / unit:0.#} {area.Width:0.#}x{area.Height:0.#}");
        }
        // Value is the raw setting, so a text set by @ shows its id, not the translated words.
        if (o.Get<Text>() is { } words) text.Append($"  \"{words.Value}\"");
        text.Append("  ").AppendJoin(' ', o.Components.Where(c => c is not Area).Select(c => c.GetType().Name)).AppendLine();
        foreach (var child in o.Children) Write(text, child, depth + 1);
    }
}
