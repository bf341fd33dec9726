using MetaGames.VivuvevIvovaruva;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.Overworld.Adventure;
using PawBrawl.Services.Packages;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>A walk through each land of the buddies' adventure, past everything that can lie on its tiles.</summary>
public sealed class AdventureExhibit : Exhibit
{
    const int c_From = 20, c_To = 26, c_MiddleTile = 27, c_HiddenGift = 28;

    static readonly string[] s_Lands = ["Meadow", "Sand", "Rock", "Town", "Snow"];

    public override IEnumerable<string> Names => s_Lands.Select(static land => "Adventure-" + land);

    public override void Show(string name)
    {
        ReadTexts();
        Stand.Look(new(0, 5.95f, 16.56f), new(0, 1.2f, 0), 23.6f);
        int cycle = Array.IndexOf(s_Lands, name.Split('-')[1]);
        Server.ReceiveAdvancementData(new() { Cycle = cycle, PreviousCycle = cycle, PreviousStep = c_From, Step = c_To });
        Server.SetCycleRewardsData(new()
        {
            Cycle = cycle,
            Rewards = [.. Enumerable.Range(1, Server.c_MaxTileCount).Select(step => new CycleObtainableRewardItemData { Step = step, Amount = step, FriendlyId = ((ETileItems)((step + cycle * 13) % (int)ETileItems.Fluffkin)).ToString() })],
        });
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        AssetLoader.LoadAssetPackageAsync(isLoaded =>
        {
            if (!isLoaded || canvas == null) return;
            var screen = World.Assets.Load<SceneObject>("PB_VivuvevIvovaruva/Hud/GameUI")!.Copy(canvas.Object);
            var board = screen.GetBelow<VivuvevIvovaruvaManager>()!;
            board.BuildScene();
            board.TileManager!.Tiles[c_MiddleTile].SetIsMiddleTile();
            var hidden = board.TileManager.Tiles[c_HiddenGift];
            hidden.SetIsRandomItem(true);
            hidden.RefreshTile();
        }, false, EBundle.Static, EBundle.Characters, EBundle.PB_MetaGames, EBundle.PB_VivuvevIvovaruva);
    }
}
