using System.Buffers.Binary;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Sessions;

/// <summary>Sizes and numbering that both ends agree on.</summary>
static class Packets
{
    /// <summary>Passes every common line unbroken.</summary>
    public const int c_MostBytes = 1180;

    public const int c_MostParts = 64;

    /// <summary>Inputs of the newest ticks go along, so that a lost packet costs none.</summary>
    public const int c_Inputs = 6;

    public const int c_PartHead = 5;

    /// <summary>The full number nearest to one that is known, of which only the low 16 bits came.</summary>
    public static int Near(int known, uint low) => known + (short)((ushort)low - (ushort)known);

    public static int Near8(int known, uint low) => known + (sbyte)((byte)low - (byte)known);

    /// <summary>In quarters of a tick, up to a second.</summary>
    public static void WriteRoundTrip(BitWriter to, float ticks) => to.Put((uint)Math.Clamp(ticks * 4, 0, 255), 8);

    public static float ReadRoundTrip(ref BitReader from) => from.Get(8) / 4f;

    public static int PartCount(int length) => (length + c_MostBytes - c_PartHead - 1) / (c_MostBytes - c_PartHead);

    /// <returns>The datagram's length.</returns>
    public static int WritePart(ReadOnlySpan<byte> whole, int tick, int part, Span<byte> to)
    {
        const int Room = c_MostBytes - c_PartHead;
        var piece = whole.Slice(part * Room, Math.Min(Room, whole.Length - part * Room));
        to[0] = (byte)EPacket.Part;
        BinaryPrimitives.WriteUInt16LittleEndian(to[1..], (ushort)tick);
        to[3] = (byte)part;
        to[4] = (byte)PartCount(whole.Length);
        piece.CopyTo(to[c_PartHead..]);
        return piece.Length + c_PartHead;
    }
}
