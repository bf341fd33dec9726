/*
 * Fills a screen with invented names to compare the kinds by. On start a routine waits until the
 * lists are read, hides the waiting sign and makes a button for each kind; a click goes to Fill,
 * which invents a page of names, sorts it and has ShowNames rebuild the grid. The number of a kind
 * is also the index of a list in NameGenerator, so the lists must be read in the order of s_Kinds.
 */
using System.Collections;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.Services.Names;

/// <summary>Shows invented names of several kinds, to judge lists by.</summary>
public sealed class DemoName : Component
{
    const int c_Names = 100, c_FullNames = 45, c_Columns = 5, c_FullColumns = 3, c_FamilyNames = 6;

    static readonly string[] s_Kinds = ["Male Medieval", "Female Medieval", "Male Japan", "Female Japan", "Male Elf", "Female Elf", "Full Japan"];

    readonly List<string> m_SampleNames = [];

    /// <summary>What is shown now, in order.</summary>
    public IReadOnlyList<string> SampleNames => m_SampleNames;

    /// <summary>Invents a page of names.</summary>
    /// <param name="kind">The list that they are made after; the last kind has family names too.</param>
    public void Fill(int kind)
    {
        var isFull = kind == s_Kinds.Length - 1;
        m_SampleNames.Clear();
        // A full name takes its first part from list 2 and its family name from list 6, where a
        // higher looseliness of 3 lets more letters decide. Its 45 names in 3 columns make 15
        // rows, the 100 others in 5 columns make 20.
        for (var i = 0; i < (isFull ? c_FullNames : c_Names); i++)
            m_SampleNames.Add(isFull ? $"{NameGenerator.GenerateName(2, 2)} {NameGenerator.GenerateName(c_FamilyNames, 3)}" : NameGenerator.GenerateName(kind, 2));
        m_SampleNames.Sort(StringComparer.Ordinal);
        ShowNames(isFull ? c_FullColumns : c_Columns);
    }

    protected override void OnStart() => StartRoutine(WaitForNames());

    IEnumerator WaitForNames()
    {
        while (!NameGenerator.IsAllNameImported) yield return null;
        if (Object.Find("Waiting") is { } waiting) waiting.SetActive(false);
        var template = World.Assets.Load<SceneObject>("UI/Kit/Button");
        if (template == null || Object.Find("Kinds") is not { } column) yield break;
        for (var i = 0; i < s_Kinds.Length; i++)
        {
            // Each button needs its own copy: the loop has one i for all rounds, and every click
            // would otherwise ask for kind 7.
            var kind = i;
            var button = template.Copy(column);
            (button.Name, button.Find("Label")!.Get<Text>()!.Value) = (s_Kinds[i].Replace(" ", ""), s_Kinds[i]);
            button.Get<Button>()!.Clicked += () => Fill(kind);
        }
    }

    void ShowNames(int columns)
    {
        if (Object.Find("Names") is not { } grid) return;
        // Walks over a copy, because destroying a child may change the list of children.
        foreach (var old in grid.Children.ToArray()) old.DestroyNow();
        var area = grid.Get<Area>()!;
        var layout = grid.Get<Grid>()!;
        (layout.Columns, layout.Cell) = (columns, layout.Cell with { X = area.Width / columns });
        foreach (var name in m_SampleNames) new SceneObject(name, grid).Add<Text>(text => (text.Style, text.Value) = ("body", name));
    }
}
