/*
 * Checks how a MeshRenderer makes its Look out of its materials and what it shows when its model
 * cannot be found. The look is read straight after a material is changed, while meshes arrive
 * later, so those tests let the game run until MeshAt gives one. Errors that are logged on the way
 * are collected by the game and fetched with TakeErrors.
 */
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Graphics;

public sealed class MaterialTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void A_renderer_changes_its_own_copies_only()
    {
        var shared = new Material { Name = "Skin" };
        shared.SetColor("_PrimaryColor", Color.Parse("FF0000"));
        var (a, b) = (new SceneObject("A").Add<MeshRenderer>(r => r.SharedMaterials = [shared]), new SceneObject("B").Add<MeshRenderer>(r => r.SharedMaterials = [shared]));
        // Reading Material gives the renderer a copy of its own, so b keeps the alpha of 1.
        a.Material.SetFloat("_Alpha", 0.4f);
        Assert.Equal("Skin (Instance)", a.Material.Name);
        Assert.Equal((0.4f, 1f), (a.Look.Alpha, b.Look.Alpha));
        // The copy was taken while the shared material was red and no longer follows it; b still
        // does.
        shared.SetColor("_PrimaryColor", Color.Parse("00FF00"));
        Assert.Equal((Color.Parse("FF0000"), Color.Parse("00FF00")), (a.Look.Skin, b.Look.Skin));
    }

    [Fact]
    public void A_missing_model_is_a_plain_box_and_logged_once()
    {
        var renderers = Enumerable.Range(0, 3).Select(i => new SceneObject("Lost").Add<MeshRenderer>(r => r.Model = "Nowhere/Nothing")).ToList();
        m_Game.Until(() => renderers.TrueForAll(r => r.MeshAt(EModelDetail.Match) != null));
        // Six sides of two triangles each.
        Assert.Equal(12, renderers[0].MeshAt(EModelDetail.Match)!.TriangleCount);
        Assert.Contains("Nowhere/Nothing", Assert.Single(m_Game.TakeErrors()));
    }

    /// <summary>Whoever waits for the finest mesh before he takes a picture must not find the model out of sight.</summary>
    [Fact]
    public void A_model_is_as_large_as_whichever_mesh_is_there_first()
    {
        var renderer = new SceneObject("Lost").Add<MeshRenderer>(r => r.Model = "Nowhere/Nothing");
        m_Game.Until(() => renderer.MeshAt(EModelDetail.Lobby) != null);
        // Taken as soon as the lobby mesh is there, to be held against the bounds once the match
        // mesh has come too.
        var early = renderer.Bounds;
        m_Game.Until(() => renderer.MeshAt(EModelDetail.Match) != null);
        Assert.Equal(renderer.Bounds, early);
        m_Game.TakeErrors();
    }

    [Fact]
    public void Materials_of_one_renderer_add_up()
    {
        Material Make(string name, params (string, float)[] values)
        {
            var material = new Material { Name = name };
            foreach (var (property, value) in values) material.SetFloat(property, value);
            return material;
        }

        var eyes = Make("Eyes");
        eyes.SetColor("_PrimaryColor", Color.Parse("0000FF"));
        var hit = Make("Hit", ("_DamageAlpha", 0));
        // A property that a later material does not set keeps what an earlier one gave: Eyes and
        // Hit leave the cut-off at 2 and the alpha at 0.5. The blue of Eyes goes to the eyes
        // alone, so the skin stays white.
        var renderer = new SceneObject("A").Add<MeshRenderer>(r => r.SharedMaterials = [Make("Skin", ("_CutOff_Height", 2), ("_Alpha", 0.5f)), eyes, hit]);
        Assert.Equal((2f, 0.5f, 0f), (renderer.Look.CutOff, renderer.Look.Alpha, renderer.Look.Flash.A));
        Assert.Equal((Color.White, Color.Parse("0000FF")), (renderer.Look.Skin, renderer.Look.Eyes));
        // The look has been read before, so it must notice a later change in a shared material.
        hit.SetFloat("_DamageAlpha", 1);
        Assert.Equal(1, renderer.Look.Flash.A);
    }
}
