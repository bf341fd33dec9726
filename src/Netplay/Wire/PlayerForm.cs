namespace PawBrawl.Netplay.Wire;

static class PlayerForm
{
    /// <summary>Connected players have small numbers, bots a little larger ones.</summary>
    public static void Player(this BitWriter to, PlayerRef player) => to.Golomb((uint)(player.PlayerId + 1), 1);

    public static PlayerRef Player(this ref BitReader from) => new(from.Golomb(1, int.MaxValue - 1) - 1);
}
