using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>A character from four sides, and behind it the same one for each of its clips.</summary>
public sealed class CharacterExhibit : Exhibit
{
    const int c_InARow = 9;
    const float c_Row = 2.3f;

    static readonly float[] s_Sides = [0, 40, 100, 200];

    static IEnumerable<string> Templates => World.Get<Assets>().Files
        .Where(f => f.Extension == ".xml" && f.Address.Split('/') is ["Characters", var folder, var name] && folder == name)
        .Select(f => f.Address).Order(StringComparer.Ordinal);

    public override IEnumerable<string> Names => Templates.Select(t => Path.GetFileName(t));

    public override void Show(string name)
    {
        var template = World.Assets.Load<SceneObject>(Templates.First(t => t.EndsWith("/" + name)))!;
        Stand.Build(new(0, 9.4f, 13.6f), new(0, 0.2f, -2.2f), 33);
        for (int i = 0; i < s_Sides.Length; i++) Put(template, new((i - 1.5f) * 2.1f, 0, 2.6f), s_Sides[i]);

        var animator = template.Get<Animator>()!;
        var clips = animator.Clips[0].Clips.Select(clip => clip.Name)
            .Union(animator.Controller!.Layers.SelectMany(layer => layer.States).Select(state => state.Clip).Where(clip => animator.FindClip(clip) != null))
            .ToList();
        for (int i = 0; i < clips.Count; i++)
        {
            int row = i / c_InARow, inRow = Math.Min(c_InARow, clips.Count - row * c_InARow);
            var at = new Vector3((i % c_InARow - (inRow - 1) / 2f) * 1.75f, 0, 0.3f - row * c_Row);
            Put(template, at, 24).Get<Animator>()!.Controller = Repeat(clips[i]);
        }
    }

    static SceneObject Put(SceneObject template, Vector3 at, float yaw)
    {
        var character = template.Copy();
        (character.Position, character.LocalAngles) = (at, new(0, yaw, 0));
        if (template.Name == "Direverid") character.LocalScale = new(0.36f); // a mountain would hide the others
        foreach (var renderer in character.GetAll<MeshRenderer>(true)) renderer.Material.SetColor("_TeamColor", Color.Parse("2E9BFF"));
        return character;
    }

    /// <summary>One clip again and again, with a short rest after it.</summary>
    static AnimatorController Repeat(string clip) => new()
    {
        Layers =
        [
            new()
            {
                States = [new() { Name = "One", Clip = clip }, new() { Name = "Other", Clip = clip }],
                Transitions = [new() { From = "One", To = "Other", After = 1.4f }, new() { From = "Other", To = "One", After = 1.4f }],
            },
        ],
    };
}
