namespace PawBrawl.Harness;

/// <summary>
/// Ends with addresses on one <see cref="SimulatedLine"/>. Everything that passes between an end and the network is of the
/// base library, so the ends may be separately loaded programs.
/// </summary>
public sealed class SimulatedNetwork(SimulatedLine line)
{
    readonly Dictionary<string, Action<string, byte[]>> m_Ends = [];

    /// <summary>Opens an end.</summary>
    /// <param name="address">Its own address.</param>
    /// <param name="receive">Hears the sender's address and the message.</param>
    /// <returns>Sends a message to an address. One that starts with a byte other than 0 is never lost.</returns>
    public Action<string, byte[]> Open(string address, Action<string, byte[]> receive)
    {
        m_Ends[address] = receive;
        return (to, message) =>
        {
            void Deliver(byte[] data)
            {
                if (m_Ends.TryGetValue(to, out var end)) end(address, data);
            }
            if (message[0] == 0) line.Send(message, Deliver);
            else line.SendSurely(message, Deliver);
        };
    }
}
