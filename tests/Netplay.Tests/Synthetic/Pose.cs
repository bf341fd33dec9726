using System.Numerics;

namespace PawBrawl.Netplay.Synthetic;

/// <summary>
/// An avatar's movement, the same on both ends: whole thousandths, as in the networked words, so that nothing is hidden
/// from one tick to the next.
/// </summary>
public record struct Pose(int X, int Z, int SpeedX, int SpeedZ)
{
    const float c_Step = 0.001f;

    public static Pose Of(Avatar a) => new(
        Pack(a.Position.X), Pack(a.Position.Z), Pack(a.Velocity.X), Pack(a.Velocity.Z));

    public readonly void ApplyTo(Avatar a)
    {
        a.Position = new Vector3(X * c_Step, 0, Z * c_Step);
        a.Velocity = new Vector3(SpeedX * c_Step, 0, SpeedZ * c_Step);
    }

    public readonly Pose Next(uint input, float seconds)
    {
        var speed = new Vector2(SpeedX, SpeedZ) * c_Step;
        var change = new Vector2((sbyte)input, (sbyte)(input >> 8)) * (5 / 127f) - speed;
        float most = 40 * seconds;
        if (change.Length() > most) change *= most / change.Length();
        speed += change;
        var to = new Vector2(X, Z) * c_Step + speed * seconds;
        if (to.Length() > 25) to *= 25 / to.Length();
        return new Pose(Pack(to.X), Pack(to.Y), Pack(speed.X), Pack(speed.Y));
    }

    public static double Distance(Pose a, Pose b) => Math.Sqrt(Math.Pow(a.X - b.X, 2) + Math.Pow(a.Z - b.Z, 2)) * c_Step;

    static int Pack(float value) => Replication.WordForm.Pack(value, c_Step);
}
