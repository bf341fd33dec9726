namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>What an effect's quad shows. All are drawn by formula, sharp at any size.</summary>
public enum EShape
{
    /// <summary>Soft round light that adds to what is behind it.</summary>
    Glow,

    /// <summary>Four-pointed star of light.</summary>
    Spark,

    /// <summary>Small solid diamond.</summary>
    Chip,

    /// <summary>Soft ball of smoke or dust that covers, with a lit upper side.</summary>
    Smoke,

    /// <summary>Thin ring that eats itself from inside as its time runs: shock waves.</summary>
    Wave,

    /// <summary>Solid five-pointed star.</summary>
    Star,

    Heart,

    /// <summary>Thin shiny skin.</summary>
    Bubble,

    /// <summary>Strip of paper.</summary>
    Paper,

    Leaf,

    /// <summary>Tongue of fire, pointed at the top.</summary>
    Flame,

    /// <summary>Curved stroke of a swing.</summary>
    Slash,

    /// <summary>Comic burst with spikes: "bam".</summary>
    Burst,

    /// <summary>Plus sign: healing.</summary>
    Cross,

    /// <summary>Round dark spot straight below something that floats.</summary>
    Spot,

    /// <summary>Ring under the feet in the player's colour.</summary>
    TeamRing,

    /// <summary>Ability ring with teeth and woven lines over a dark fill.</summary>
    Rune,

    /// <summary>Simple zone: dark fill, bright edge, pulsing inwards.</summary>
    Zone,

    /// <summary>Broken earth.</summary>
    Cracks,

    /// <summary>Coloured pool of light on the ground.</summary>
    Pool,

    /// <summary>Hexagon whose edge pulses.</summary>
    Hexagon,

    /// <summary>Arrow head on the ground, for aiming and markers.</summary>
    Arrow,

    /// <summary>Light that stands on an edge and fades upwards.</summary>
    Curtain,

    /// <summary>Skin of six-sided cells.</summary>
    Honeycomb,

    /// <summary>White core with a coloured halo along its length.</summary>
    Beam,

    /// <summary>Evenly filled, soft at the sides.</summary>
    Ribbon,

    /// <summary>Dashes that run along it.</summary>
    Dashes,

    /// <summary>A picture instead of a formula.</summary>
    Picture,
}
