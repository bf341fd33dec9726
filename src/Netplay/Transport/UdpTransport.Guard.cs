using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using LiteNetLib.Layers;

namespace PawBrawl.Netplay.Transport;

public sealed partial class UdpTransport
{
    /// <summary>
    /// The library ends a line when its address greets anew, and anybody can write that address on a greeting. So one that
    /// comes while the line is open passes only with the line's key: the player's own, sent twice. Nor does "I don't know you"
    /// end a line: anybody can write it, and a busy host also says it to a player whom it has just let in. Silence ends lines.
    /// What comes in excess between two polls is dropped here, on the library's threads: whoever sends as fast as he can would hold
    /// up a match for all who play it. So would he with what the library answers by itself, of which a game sends two a second. Greetings that
    /// bear a player's address do not keep him out: his own has the word that was sent there.
    /// </summary>
    sealed class GreetingGuard() : PacketLayerBase(0)
    {
        /// <summary>The library's numbers, in the low bits of the first byte.</summary>
        const int c_Message = 0, c_Ping = 4, c_Pong = 5, c_Greeting = 6, c_Welcome = 7, c_Farewell = 8, c_Loose = 9, c_Merged = 13, c_FarewellHeard = 14, c_Unknown = 15, c_KindBits = 31;

        /// <summary>
        /// Messages in one datagram. Between two polls: messages on a line; of what the library itself answers there, which bears no
        /// seal; what players of a household say whose address is new; and addresses that greet.
        /// </summary>
        const int c_MostAtOnce = 16, c_MostOfLine = 400, c_MostAnswered = 20, c_MostMoved = 32, c_MostStrangers = 200;

        /// <summary>Of greetings in excess, so many are looked at for their word.</summary>
        const int c_MostLooks = 500;

        /// <summary>In place of a port: what is counted for a whole address.</summary>
        const int c_Strange = 0, c_WithWord = int.MinValue, c_Moved = c_WithWord + 1;

        /// <summary>Who was not heard for so long may have gone to another network.</summary>
        const int c_GoneMilliseconds = 500;

        /// <param name="At">Where he has greeted, and where the library believes him.</param>
        sealed record Known(IPEndPoint At, uint Told, byte[] Key)
        {
            long m_LastHeard = Environment.TickCount64;

            /// <summary>The other half of it, so that a word's seal is good for no message.</summary>
            public byte[] KeyOfMove { get; } = Key[(Key.Length / 2)..];
            public IPEndPoint Place { get; set; } = At;
            public bool IsGone => Environment.TickCount64 - m_LastHeard > c_GoneMilliseconds;
            public void Hear() => m_LastHeard = Environment.TickCount64;
        }

        /// <summary>By where they have greeted, and by where they are.</summary>
        readonly ConcurrentDictionary<(IPAddress, int), Known> m_Lines = [], m_Places = [];
        readonly Dictionary<(IPAddress, int), int> m_Heard = [];

        int m_Strangers, m_Looks, m_Searches;

        /// <summary>
        /// To be said outside of all lines. What bears a player's seal comes from another place than he: a host asks him there to repeat a word, and his
        /// game does. Otherwise he could have a whole match sent to any address that he writes on his datagrams. Without an answer it is such a word.
        /// </summary>
        public ConcurrentQueue<(IPEndPoint To, byte[]? Answer)> ToSay { get; } = [];

        /// <summary>From a network address between two polls, farewells too; and as many more with the right word.</summary>
        public int MostGreetings { get; set; } = 32;

        /// <summary>Of a host. To it strangers greet and take their leave, and nothing else; a player's end hears its host before it knows that it has a line.</summary>
        public WordCheck? KnowsWord { get; set; }

        public void Remember(IPEndPoint peer, uint told, byte[] key) => m_Lines[KeyOf(peer)] = m_Places[KeyOf(peer)] = new(Copy(peer), told, key);

        public void Forget(IPEndPoint peer)
        {
            if (m_Lines.TryRemove(KeyOf(peer), out var known)) m_Places.TryRemove(KeyOf(known.Place), out _);
        }

        public void BeginPoll()
        {
            lock (m_Heard)
            {
                m_Heard.Clear();
                m_Strangers = 0;
            }
            m_Looks = m_Searches = 0;
        }

        public override void ProcessInboundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int length)
        {
            if (length == 0) return;
            var datagram = data.AsSpan(0, length);
            var known = m_Places.GetValueOrDefault(KeyOf(endPoint));
            int kind = datagram[0] & c_KindBits;
            if (kind == c_Loose) HearLoose(endPoint, datagram[1..], known);
            else if (IsWelcome(endPoint, datagram, known))
            {
                if (known != null) endPoint = known.At;
                return;
            }
            else if (known == null && kind is c_Message or c_Merged && FindGone(endPoint, datagram, static (data, line) => CountMessages(data, line.Key) > 0) != null) ToSay.Enqueue((Copy(endPoint), null));
            length = 0;
        }

        void HearLoose(IPEndPoint from, ReadOnlySpan<byte> said, Known? known)
        {
            if (KnowsWord == null)
            {
                if (known != null && said.Length == c_Word && HasRoom((from.Address, c_Moved), 1, c_MostAnswered)) ToSay.Enqueue((Copy(from), [.. said, .. BitConverter.GetBytes(Seal(known.KeyOfMove, said))]));
            }
            else if (known == null && said.Length == c_Word + c_Seal && HasRoom((from.Address, c_Moved), 1, c_MostMoved) && KnowsWord(from, said) && FindGone(from, said, static (said, line) => BitConverter.ToUInt32(said[c_Word..]) == Seal(line.KeyOfMove, said[..c_Word])) is { } moved)
            {
                m_Places.TryRemove(KeyOf(moved.Place), out _);
                moved.Place = Copy(from);
                m_Places[KeyOf(from)] = moved;
            }
        }

        delegate bool IsHis(ReadOnlySpan<byte> said, Known line);

        /// <summary>From Wi-Fi to cable, or his router has another number.</summary>
        Known? FindGone(IPEndPoint from, ReadOnlySpan<byte> said, IsHis isHis)
        {
            if (KnowsWord == null || !HasRoom((from.Address, c_Moved), 1, c_MostMoved)) return null;
            foreach (var (_, line) in m_Lines)
                if (line.IsGone && Interlocked.Increment(ref m_Searches) <= c_MostLooks && isHis(said, line)) return line;
            return null;
        }

        bool IsWelcome(IPEndPoint from, ReadOnlySpan<byte> data, Known? known)
        {
            int kind = data[0] & c_KindBits;
            if (kind == c_Unknown) return false;
            // To the library a greeting from where a player has left is his own.
            if (kind == c_Greeting) return ((known ?? m_Lines.GetValueOrDefault(KeyOf(from))) is not { } owner || data.Length > c_Seal && BinaryPrimitives.ReadUInt32LittleEndian(data[^c_Seal..]) == owner.Told) && (HasRoom((from.Address, c_Strange), 1, MostGreetings) || IsThere(from, data));
            if (known == null) return KnowsWord == null || kind is c_Farewell or c_FarewellHeard && !m_Lines.ContainsKey(KeyOf(from)) && HasRoom((from.Address, c_Strange), 1, MostGreetings);
            if (kind is c_Ping or c_Pong or c_Welcome or c_Farewell or c_FarewellHeard) return HasRoom((from.Address, -from.Port), 1, c_MostAnswered);
            if (CountMessages(data, known.Key) is not (> 0 and var count)) return false;
            known.Hear();
            return HasRoom((from.Address, from.Port), count, c_MostOfLine);
        }

        bool IsThere(IPEndPoint from, ReadOnlySpan<byte> greeting) =>
            KnowsWord != null && Interlocked.Increment(ref m_Looks) <= c_MostLooks && KnowsWord(from, greeting) && HasRoom((from.Address, c_WithWord), 1, MostGreetings);

        bool HasRoom((IPAddress Address, int Port) from, int messages, int most)
        {
            lock (m_Heard)
            {
                int heard = m_Heard.GetValueOrDefault(from) + messages;
                // Not each port: one address has thousands.
                bool isStranger = from.Port == c_Strange && heard == 1;
                if (heard > most || isStranger && m_Strangers >= c_MostStrangers) return false;
                if (isStranger) m_Strangers++;
                m_Heard[from] = heard;
                return true;
            }
        }

        /// <summary>0 when there is anything that no player sends.</summary>
        static int CountMessages(ReadOnlySpan<byte> data, byte[] key)
        {
            int kind = data[0] & c_KindBits;
            if (kind != c_Merged) return IsMessage(data, key) ? 1 : 0;
            if (!HasFewParts(data[1..])) return 0;
            int count = 0;
            // Each part begins with its length.
            for (data = data[1..]; data.Length > sizeof(ushort); count++)
            {
                int length = BinaryPrimitives.ReadUInt16LittleEndian(data);
                data = data[sizeof(ushort)..];
                if (length > data.Length || !IsMessage(data[..length], key)) return 0;
                data = data[length..];
            }
            return count;
        }

        /// <summary>Before anything costs more: a game puts one or two into a datagram.</summary>
        static bool HasFewParts(ReadOnlySpan<byte> data)
        {
            int count = 0;
            while (data.Length > sizeof(ushort) && count++ < c_MostAtOnce) data = data[Math.Min(sizeof(ushort) + BinaryPrimitives.ReadUInt16LittleEndian(data), data.Length)..];
            return data.Length <= sizeof(ushort);
        }

        /// <summary>Under the line's seal.</summary>
        static bool IsMessage(ReadOnlySpan<byte> data, byte[] key) =>
            data.Length > 1 + c_Seal && (data[0] & c_KindBits) == c_Message && BinaryPrimitives.ReadUInt32LittleEndian(data[1..]) == Seal(key, data[(1 + c_Seal)..]);

        public override void ProcessOutBoundPacket(ref IPEndPoint endPoint, ref byte[] data, ref int offset, ref int length)
        {
            // A word goes where it was asked for: the player may be back at his first address.
            if ((data[offset] & c_KindBits) != c_Loose && m_Lines.TryGetValue(KeyOf(endPoint), out var known) && known.Place != known.At) endPoint = known.Place;
        }

        /// <summary>The library's own may change.</summary>
        static IPEndPoint Copy(IPEndPoint end) => new(end.Address, end.Port);
        static (IPAddress, int) KeyOf(IPEndPoint end) => (end.Address, end.Port);
    }
}
