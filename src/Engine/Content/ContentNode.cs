/*
 * Keeps an element of a content file as a tree node and lays one tree over another. With merges
 * two nodes, Overwrite seeks the place of each child and calls With again on a match, and
 * WithChildren rebuilds the parents in between. The merge builds new nodes and lists, because
 * Assets hands out the same parsed nodes again; untouched children are shared by both trees.
 */
namespace PawBrawl.Engine.Content;

/// <summary>One element of a content file, and where it stands.</summary>
public sealed class ContentNode(string tag, string file, int line)
{
    public string Tag { get; } = tag;
    public string File { get; } = file;
    public int Line { get; } = line;
    public string Text { get; set; } = "";
    public List<ContentAttribute> Attributes { get; } = [];
    public List<ContentNode> Children { get; } = [];

    public string? this[string attribute] => Find(attribute)?.Value;

    public string Name => this["name"] ?? "";

    public ContentAttribute? Find(string attribute) =>
        Attributes.Find(a => a.Name.Equals(attribute, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// This element with another written over it: its attributes win, its children change those of the same name
    /// anywhere below, or of the same tag where they have none, and are added otherwise.
    /// </summary>
    public ContentNode With(ContentNode over)
    {
        // "Object" names no tag of its own: laid over a Button, it leaves a Button.
        var merged = new ContentNode(over.Tag == "Object" ? Tag : over.Tag, over.File, over.Line) { Text = over.Text.Length > 0 ? over.Text : Text };
        merged.Attributes.AddRange(Attributes.Where(a => over.Find(a.Name) == null));
        merged.Attributes.AddRange(over.Attributes);
        var own = Children.ToList();
        // Overwrite replaces entries of the copied list during this call, so that list may go in
        // front only afterwards.
        merged.Children.AddRange(over.Children.Where(child => !Overwrite(own, child)));
        merged.Children.InsertRange(0, own);
        return merged;
    }

    /// <summary>
    /// Changes the given list, so callers pass a copy. Direct children are tried before anything
    /// deeper, then each branch in order.
    /// </summary>
    static bool Overwrite(List<ContentNode> children, ContentNode over)
    {
        string name = over.Name;
        int at = children.FindIndex(c => name.Length > 0 ? c.Name == name : c.Name.Length == 0 && c.Tag == over.Tag);
        if (at >= 0)
        {
            children[at] = children[at].With(over);
            return true;
        }
        // Without a name, only direct children can match; the caller then adds the element.
        if (name.Length == 0) return false;
        for (int i = 0; i < children.Count; i++)
        {
            var inner = children[i].Children.ToList();
            if (!Overwrite(inner, over)) continue;
            children[i] = children[i].WithChildren(inner);
            return true;
        }
        return false;
    }

    /// <summary>The same under another tag.</summary>
    internal ContentNode As(string tag)
    {
        var copy = new ContentNode(tag, File, Line) { Text = Text };
        copy.Attributes.AddRange(Attributes);
        copy.Children.AddRange(Children);
        return copy;
    }

    ContentNode WithChildren(List<ContentNode> children)
    {
        var copy = new ContentNode(Tag, File, Line) { Text = Text };
        copy.Attributes.AddRange(Attributes);
        copy.Children.AddRange(children);
        return copy;
    }
}

public sealed record ContentAttribute(string Name, string Value, string File, int Line);
