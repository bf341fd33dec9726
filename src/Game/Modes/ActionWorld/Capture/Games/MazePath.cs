namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>Digs a way from the first row of a grid down to its last one. It never runs along itself, and turns at least once where it can.</summary>
public static class MazePath
{
    const int c_MaxAttempts = 500;

    /// <param name="chanceOfTurning">Of a step to go sideways.</param>
    /// <param name="path">The open cells in their order.</param>
    /// <returns>By column and row; 1 is open.</returns>
    public static int[,] Generate(int columns, int rows, float chanceOfTurning, out List<(int X, int Y)> path)
    {
        bool canTurn = chanceOfTurning > 0 && columns > 1 && rows > 1;
        int[,] grid;
        do grid = Dig(columns, rows, chanceOfTurning, out path);
        while (canTurn && path.DistinctBy(static cell => cell.X).Count() == 1);
        return grid;
    }

    static int[,] Dig(int columns, int rows, float chanceOfTurning, out List<(int X, int Y)> path)
    {
        var grid = new int[columns, rows];
        var at = (X: Lehmer.Range(0, columns), Y: 0);
        path = [at];
        grid[at.X, at.Y] = 1;
        int attempts = 0;
        do
        {
            var next = GetNextPos(at, chanceOfTurning);
            bool isSideways = next.Y == at.Y;
            if (!CanGoToNextPos(grid, next) || isSideways && next.Y > 0 && grid[next.X, next.Y - 1] == 1) continue;
            at = next;
            path.Add(at);
            grid[at.X, at.Y] = 1;
        }
        while (++attempts < c_MaxAttempts && at.Y < rows - 1);
        return grid;
    }

    static (int X, int Y) GetNextPos((int X, int Y) at, float chanceOfTurning)
    {
        float drawn = Lehmer.Range(0f, 1f);
        return drawn < 1 - chanceOfTurning ? (at.X, at.Y + 1) : drawn < 1 - chanceOfTurning / 2 ? (at.X - 1, at.Y) : (at.X + 1, at.Y);
    }

    static bool CanGoToNextPos(int[,] grid, (int X, int Y) next) =>
        next.X >= 0 && next.Y >= 0 && next.X < grid.GetLength(0) && next.Y < grid.GetLength(1) && grid[next.X, next.Y] == 0;
}
