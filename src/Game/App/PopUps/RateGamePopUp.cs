using System.Globalization;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Analytics;
using PawBrawl.Services.Platform;
using PawBrawl.UI.Buttons;

namespace PawBrawl.App.PopUps;

/// <summary>Asks for one to five stars; who gives many is led to the store.</summary>
[StateOf<Main>]
public sealed class RateGamePopUp() : SinglePopUp<RateGamePopUp>(ECommonState.RateGame)
{
    const string c_Star = "Star", c_StorePage = "market://details?id=com.tarvo.pawbrawl";
    const int c_Stars = 5;

    static readonly Color s_Given = new(1, 0.8f, 0);

    readonly Image?[] m_Stars = new Image?[c_Stars];

    /// <summary>The last star that is set, from 0.</summary>
    int m_Star = 3;

    public static void PopUp()
    {
        if (Instance == null) return;
        Instance.ReceiveData(EPopUpButton.Validate, (Action)(static () => { }));
        Instance.ReceiveData(EPopUpButton.Cancel, (Action)(static () => { }));
        Instance.ReceiveData(EPopUpButton.Close, (Action?)null);
        Instance.ReceiveData("Info", Localization.GetLocalizedText("RateGame"));
    }

    public override void Enter()
    {
        m_Star = MonetizationRSD.Instance.RateGameDefaultValue - 1;
        m_PopUpName = "RateGamePopUp";
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        for (int i = 0; i < c_Stars; i++)
        {
            m_Stars[i] = m_GuiPrefab!.Find(c_Star + i)?.Get<Image>();
            m_Stars[i].IsValid(c_Star + i);
        }
        ColourStars();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.StartsWith(c_Star) || !int.TryParse(button.Name.AsSpan(c_Star.Length), CultureInfo.InvariantCulture, out int star)) return false;
        m_Star = star;
        ColourStars();
        return false;
    }

    protected override void OnPopUpButton(EPopUpButton button)
    {
        base.OnPopUpButton(button);
        if (button != EPopUpButton.Validate) return;
        TQAnalytics.Custom("RateGame", "Stars", (m_Star + 1).ToString(CultureInfo.InvariantCulture));
        if (m_Star < MonetizationRSD.Instance.RateGameStoreThreshold - 1) return;
        if (Device.IsMobile) Links.Open(c_StorePage);
        MainSave.Rate = -1;
    }

    void ColourStars()
    {
        for (int i = 0; i < c_Stars; i++)
            if (m_Stars[i] is { } star && star) star.Color = i <= m_Star ? s_Given : Color.White;
    }
}
