using System.Numerics;

namespace PawBrawl.Engine.Graphics;

/// <summary>
/// What the materials of one renderer come to. Each material adds to it, so a second one for a hit flash or an outline
/// costs no second drawing.
/// </summary>
public record struct Look
{
    const float c_NoDepthTest = 0, c_AlwaysDrawn = 8;

    /// <summary>"_BaseColor": multiplies what the model marks as base-coloured, such as hair.</summary>
    public Color Base;

    /// <summary>"_PrimaryColor" of any material but one called "Eyes".</summary>
    public Color Skin;

    /// <summary>"_PrimaryColor" of a material called "Eyes".</summary>
    public Color Eyes;

    /// <summary>"_TeamColor": ring, collar, scarf, weapon crystal.</summary>
    public Color Team;

    /// <summary>"_EmissionColor": light the surface gives by itself.</summary>
    public Color Emission;

    /// <summary>"_FresnelColor": light along the rim, wider the brighter it is.</summary>
    public Color Rim;

    /// <summary>"_Position": someone's place in the world. The surface thins out where it hides him.</summary>
    public Vector3? Hidden;

    /// <summary>"_FlashColor", covering as much as "_DamageAlpha" or "_EnableFlash" says, and never more than its own opacity.</summary>
    public Color Flash;

    /// <summary>"_OutlineColor"; its opacity fades the outline.</summary>
    public Color Outline;

    /// <summary>"_Alpha": below 1 the surface is sieved, so it needs no sorting.</summary>
    public float Alpha;

    /// <summary>"_CutOff_Height": nothing is drawn above this height in the world.</summary>
    public float CutOff;

    /// <summary>"_Moss": how much moss and how many cracks old stone has.</summary>
    public float Moss;

    /// <summary>"_ZTest" of 0 or 8: nothing hides it, however far behind it stands.</summary>
    public bool IsInFront;

    public static readonly Look Plain = new()
    {
        Base = Color.White, Skin = Color.White, Eyes = Color.White, Team = Color.White, Emission = Color.Black, Rim = Color.Black,
        Flash = Color.Clear, Outline = Color.White, Alpha = 1, CutOff = 100_000,
    };

    /// <summary>Equal but for the tints, which belong to single parts of a body.</summary>
    public readonly bool IsLike(in Look other) =>
        this == other with { Base = Base, Skin = Skin, Eyes = Eyes, Team = Team };

    public static Look Of(IReadOnlyList<Material> materials)
    {
        var look = Plain;
        foreach (var material in materials) look.Add(material);
        return look;
    }

    void Add(Material material)
    {
        bool isEyes = material.Name.StartsWith("Eyes");
        float flash = 0, strongest = 1;
        foreach (var (name, v) in material.Values)
        {
            switch (name)
            {
                case "_BaseColor": Base = ToColor(v); break;
                case "_PrimaryColor" when isEyes: Eyes = ToColor(v); break;
                case "_PrimaryColor": Skin = ToColor(v); break;
                case "_TeamColor": Team = ToColor(v); break;
                case "_EmissionColor": Emission = ToColor(v); break;
                case "_FresnelColor": Rim = ToColor(v); break;
                case "_Position": Hidden = new(v.X, v.Y, v.Z); break;
                case "_FlashColor": (Flash, strongest) = (ToColor(v) with { A = Flash.A }, v.W); break;
                case "_DamageAlpha" or "_EnableFlash": flash = MathF.Max(flash, v.X); break;
                case "_OutlineColor": Outline = ToColor(v); break;
                case "_Alpha": Alpha *= v.X; break;
                case "_Moss": Moss = v.X; break;
                case "_ZTest": IsInFront = v.X is c_NoDepthTest or c_AlwaysDrawn; break;
                case "_CutOff_Height": CutOff = MathF.Min(CutOff, v.X); break;
            }
        }
        if (flash > 0) Flash = Flash with { A = MathF.Max(Flash.A, flash * strongest) };
    }

    static Color ToColor(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
}
