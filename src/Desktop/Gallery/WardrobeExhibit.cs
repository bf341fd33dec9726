using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Desktop.Gallery;

/// <summary>The avatar in every set of clothes, from the front and from behind.</summary>
public sealed class WardrobeExhibit : Exhibit
{
    const string c_Parts = "Characters/Voduz/", c_Top = "_Top";

    static readonly string[] s_HairColors = ["DC551C", "2B2B2B", "844F29", "DEBD21", "D97CE1", "136CB0", "F8EAC5", "189758"];
    static readonly string[] s_SkinColors = ["E9CED7", "F5C4AA", "C79070", "6E4239"];
    static readonly string[] s_TeamColors = ["2E9BFF", "FF4B5C", "FFC21F", "A45CFF", "10D9A8", "F6F2FF"];

    public override void Show(string name)
    {
        Stand.Build(new(0, 8.6f, 11.4f), new(0, 0.3f, -1), 33);
        string[] sets = [.. Items("UpperBody").Select(tunic => tunic["Tunic".Length..])], faces = Items("Head");
        string[] hairs = [.. Items("Hair").Where(hair => !hair.EndsWith(c_Top))], tops = [.. Items("Hair").Except(hairs)];
        for (int i = 0; i < sets.Length * 2; i++)
        {
            int set = i % sets.Length;
            bool behind = i >= sets.Length;
            string[] parts =
            [
                "Hair/" + hairs[set % hairs.Length], "Head/" + faces[set % faces.Length], "UpperBody/Tunic" + sets[set],
                "LowerBody/Trousers" + sets[set], "Gloves/Gloves" + sets[set], "Shoes/Boots" + sets[set],
                behind ? "Backpack/Pack" + sets[set] : "Eyewear/Glasses" + sets[set],
            ];
            var avatar = new SceneObject(sets[set])
            {
                Position = new((set % 6 - 2.5f) * 1.7f, 0, (behind ? -3.4f : 1.6f) - set / 6 * 2.2f), LocalAngles = new(0, behind ? 200 : 15, 0),
            };
            avatar.Add<Skeleton>(s => s.Model = c_Parts + "Forms/Skeleton");
            string top = hairs[set % hairs.Length] + c_Top;
            foreach (string part in tops.Contains(top) ? parts.Append("Hair/" + top) : parts) avatar.Add<MeshRenderer>(r => (r.Model, r.Materials) = (c_Parts + part, Colors(part, set)));
        }
    }

    static string[] Items(string folder) => [.. Visuals.Current.Models.Find(c_Parts + folder).Select(model => Path.GetFileName(model))];

    static Material[] Colors(string part, int i)
    {
        Material body = new() { Name = "Body" }, eyes = new() { Name = "Eyes" };
        if (part.StartsWith("Hair/")) body.SetColor("_BaseColor", Color.Parse(s_HairColors[i % s_HairColors.Length]));
        body.SetColor("_PrimaryColor", Color.Parse(s_SkinColors[i % s_SkinColors.Length]));
        body.SetColor("_TeamColor", Color.Parse(s_TeamColors[i % s_TeamColors.Length]));
        eyes.SetColor("_PrimaryColor", Color.Parse(s_HairColors[(i + 5) % s_HairColors.Length]));
        return [body, eyes];
    }
}
