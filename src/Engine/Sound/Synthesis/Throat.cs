namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>Who speaks: a creature or the announcer.</summary>
sealed class Throat
{
    /// <summary>Hz of an ordinary word.</summary>
    public float Pitch = 120;

    /// <summary>1 = a grown man; larger is darker.</summary>
    public float Size = 1;

    public float Roughness;
    public float Breath = .04f;
    public float Brightness = 1;
    public float Nasality;

    /// <summary>How hard it speaks consonants: in a noise they are lost first.</summary>
    public float Crispness = 1;
}
