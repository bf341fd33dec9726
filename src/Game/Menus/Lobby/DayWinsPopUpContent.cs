using PawBrawl.App.PopUps;

namespace PawBrawl.Menus.Lobby;

/// <summary>The gifts of the day: which are won, and which one is next. It is given how many.</summary>
public sealed class DayWinsPopUpContent : PopupDataContent<DayWinsPopUpContent>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        int wins = GetData<int>();
        for (int i = 0; Object.Find($"Gift{i + 1}") is { } gift; i++)
        {
            gift.Find("Done")?.SetActive(i < wins);
            gift.Find("Next")?.SetActive(i == wins);
        }
    }
}
