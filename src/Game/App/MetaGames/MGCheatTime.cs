/*
 * Offers a slider over a fixed list of clock speeds and passes the chosen one to MGDate. The
 * slider runs from 0 to 1, and its position is turned into an index of the list and back.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.MetaGames;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.MetaGames;

/// <summary>For developers: how fast the side games' clock runs.</summary>
public sealed class MGCheatTime : TQBehaviour
{
    static readonly float[] c_TimeScaleValues = [1, 5, 20, 100, 1000, 5000, 10000, 25000];

    Text m_Text = null!;

    /// <summary>Above whatever screen there is; asked again, it goes.</summary>
    public static void Toggle()
    {
        var canvas = Finder.FindRoot(ERoot.Canvas);
        if (canvas.Live()?.Find(nameof(MGCheatTime)) is { } open) open.Destroy();
        else if (AssetLoader.LoadAsset<SceneObject>(EBundle.PB_MetaGames, "Prefabs/CheatTime").Live()?.Copy(canvas, keepName: true) is { } panel)
            CanvasUtility.SetSortingOrder(panel, ECanvasSortingLayer.ImportantUI, 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Text, "TimeScaleText");
        if (!FindComponent(out Slider slider, "TimeScaleSlider")) return;
        slider.Changed += SetSpeed;
        // Speed 100 has index 3 of 7 and puts the slider at about 0.43. A speed that is not in the
        // list leaves the slider alone.
        if (Array.IndexOf(c_TimeScaleValues, MGDate.TimeSpeed) is >= 0 and var now) slider.Value = now / (c_TimeScaleValues.Length - 1f);
    }

    void SetSpeed(float value)
    {
        // Rounds to the nearest entry: 0.4 * 7 = 2.8 gives index 3, speed 100. Values must stay
        // within 0 to 1, or the index leaves the array.
        float speed = c_TimeScaleValues[(int)MathF.Round(value * (c_TimeScaleValues.Length - 1))];
        MGDate.SetSpeedFactor(speed);
        if (m_Text != null) m_Text.Value = "Speed x" + speed.ToString(DisplayHelper.CurrentCultureInfo);
    }
}
