/*
 * Turns the arguments of remote calls into bits and back. The stream carries no type marks, so
 * reads must come in the order of the writes, and both sides of a type must use the same Golomb
 * order. A read that meets damage does not throw but fails the reader, so whoever reads has to
 * look at Failed before using the values.
 */
using System.Numerics;
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay.Wire;

/// <summary>How the arguments of remote calls travel. Used by generated code: one pair of methods for each type.</summary>
public static class Arguments
{
    const double c_Step = 0.001;
    const int c_MostTextBytes = 24 * 1024;

    /// <summary>
    /// Zigzag turns -8 to 7 into 0 to 15, which order 4 writes in 5 bits each.
    /// </summary>
    public static void WriteInt(this BitWriter to, int value) => to.Signed(value, 4);
    public static int ReadInt(this ref BitReader from) => from.Signed(4);

    public static void WriteBool(this BitWriter to, bool value) => to.Put(value);
    public static bool ReadBool(this ref BitReader from) => from.Flag();

    public static void WriteFloat(this BitWriter to, float value) => to.Signed(WordForm.Pack(value, (float)c_Step), 10);
    public static float ReadFloat(this ref BitReader from) => WordForm.Unpack(from.Signed(10), c_Step);

    public static void WriteDouble(this BitWriter to, double value)
    {
        ulong bits = BitConverter.DoubleToUInt64Bits(value);
        to.Put((uint)bits, 32);
        to.Put((uint)(bits >> 32), 32);
    }

    public static double ReadDouble(this ref BitReader from)
    {
        double value = BitConverter.UInt64BitsToDouble(from.Get(32) | (ulong)from.Get(32) << 32);
        // NaN and infinity count as damage and end all further reading.
        if (!double.IsFinite(value)) from.Fail();
        return from.Failed ? 0 : value;
    }

    public static void WriteVector2(this BitWriter to, Vector2 value)
    {
        to.WriteFloat(value.X);
        to.WriteFloat(value.Y);
    }

    public static Vector2 ReadVector2(this ref BitReader from) => new(from.ReadFloat(), from.ReadFloat());

    public static void WriteVector3(this BitWriter to, Vector3 value)
    {
        to.WriteFloat(value.X);
        to.WriteFloat(value.Y);
        to.WriteFloat(value.Z);
    }

    public static Vector3 ReadVector3(this ref BitReader from) => new(from.ReadFloat(), from.ReadFloat(), from.ReadFloat());

    public static void WriteText(this BitWriter to, string? value) => to.Text(value);
    /// <summary>
    /// Null arrives as "", and more than 24576 bytes fail the reader.
    /// </summary>
    public static string ReadText(this ref BitReader from) => from.Text(c_MostTextBytes);

    public static void WritePlayer(this BitWriter to, PlayerRef value) => to.Player(value);
    public static PlayerRef ReadPlayer(this ref BitReader from) => from.Player();

    /// <summary>
    /// Null travels as id 0, in 7 bits.
    /// </summary>
    public static void WriteObject(this BitWriter to, NetworkObject? value) => to.Golomb((uint)(value?.Id ?? 0), 6);
    public static int ReadObject(this ref BitReader from) => (int)from.Golomb(6);

    public static void WriteBehaviour(this BitWriter to, NetworkBehaviour? value)
    {
        to.WriteObject(value != null ? value.Network : null);
        to.Golomb(value != null ? (uint)value.NetworkIndex : 0, 0);
    }

    /// <summary>
    /// Read after ReadObject to complete a behaviour. Null has index 0 too, so only the object id
    /// tells it apart; an index above 31 fails the reader.
    /// </summary>
    public static int ReadIndex(this ref BitReader from) => from.Golomb(0, 31);
}
