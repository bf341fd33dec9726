using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames;

/// <summary>The time that is left, in the text "TextCountdown".</summary>
public sealed class Countdown : MGProgressTime
{
    protected override void RefreshFinish()
    {
        base.RefreshFinish();
        GetTimeLeftString(0, 0);
    }

    protected override void UpdateText(string text)
    {
        base.UpdateText(text);
        if (Object.Find("TextCountdown")?.Get<Text>() is { } shown) shown.Value = text;
    }
}
