using PawBrawl.App.Cards;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Screens;

/// <summary>The tour of the lobby, as its screens know it: they hand it their controls and tell what the player does.</summary>
public interface ILobbyTutorial
{
    /// <summary>None when the player has no tour to take.</summary>
    static ILobbyTutorial? Current { get; set; }

    /// <summary>Words lie over the screen. What the mouse does not reach, keys and pads do not either.</summary>
    bool IsSpeaking { get; }

    /// <summary>A screen has come that the tour has something to say about. It then begins with the screen's controls.</summary>
    bool IsStateInFTUE(FSMState screen);

    /// <param name="cards">The list whose cards it may point at.</param>
    void GetAllSelectables(Control[] controls, CardListRenderer? cards);

    /// <summary>A shop, or one of its questions, lies over the screen now.</summary>
    void GetAllShopSelectables(Control[] controls);

    /// <summary>A screen has heard it and is about to act on it.</summary>
    void ButtonClicked(Button button);
    void CardClicked(Toggle card);

    /// <summary>The player has done something that no single control stands for.</summary>
    void ActionIsDone();

    /// <summary>Something else covers the screen, and leaves it again.</summary>
    void Pause();
    void Resume();

    /// <summary>The present step begins anew with the next screen.</summary>
    void GETFTUEUIData();
}
