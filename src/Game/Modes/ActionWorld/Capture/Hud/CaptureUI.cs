/*
 * Holds the parts of the capture screen and slides its two bands in and out. OnCreate finds the
 * parts, and FadeIn and FadeOut choose which tween is m_CurrentFade. OnUpdate copies that tween's
 * value to both bands each frame. The fades also switch the input and the button for giving up, so
 * the player can act while the screen is in.
 */
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.UI.Buttons;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>The screen of a capture: two bands that slide in, with the small games in between.</summary>
public sealed class CaptureUI : TQBehaviour
{
    const float c_OffScreen = 1000;
    const string c_BreakingNet = "BreakingNet";

    Area m_TopPart = null!, m_BotPart = null!;
    TweenValue m_TweenIn = null!, m_TweenOut = null!;
    Text m_TextName = null!, m_Hint = null!;
    StarsBar m_StarBar = null!;
    SceneObject m_Game = null!, m_Net = null!;
    TweenValue? m_CurrentFade;

    public CaptureNetCount? CaptureNetCount { get; private set; }
    public CaptureLifeBar LifeBar { get; private set; } = null!;
    public CaptureDifficulty? Difficulty { get; private set; }

    /// <summary>Held to give up; none where there is nothing to give up.</summary>
    public HoldButtonText? Fleeing { get; private set; }
    public QTEInput QTEInput { get; private set; } = null!;

    /// <summary>Where the small games are put.</summary>
    public SceneObject Game => m_Game;

    public void FadeIn()
    {
        m_TweenIn.Live()?.Play();
        m_CurrentFade = m_TweenIn;
        ShowHint(null);
        Fleeing.Live()?.Object.SetActive(true);
        QTEInput.Live()?.Activate();
    }

    /// <summary>Nothing when it is out already.</summary>
    public void FadeOut()
    {
        // The active input object marks the screen as being in. Disabling it below makes a second
        // call stop here instead of playing the tween again.
        if (QTEInput.Live() is not { Object.Active: true } input) return;
        m_TweenOut.Live()?.Play();
        m_CurrentFade = m_TweenOut;
        ShowHint(null);
        Fleeing.Live()?.Object.SetActive(false);
        input.Disable();
    }

    public void SetBuddyStats(BuddyStats buddyStats)
    {
        m_StarBar.Live()?.SetStarCount(buddyStats.Age);
        if (m_TextName != null) m_TextName.Value = buddyStats.BuddyName;
    }

    public void SetDifficulty(EDifficultyQTE difficulty) => Difficulty.Live()?.SetDifficulty(difficulty);

    /// <param name="game">None clears it.</param>
    public void ShowHint(ECaptureQTE? game)
    {
        // The enum member's name is part of the text key, so renaming a member needs a matching
        // key.
        if (m_Hint != null) m_Hint.Value = game is { } played ? Localization.GetLocalizedText($"Ui_Hint_{played}") : "";
    }

    public void PlayFailFeedBacks(int tryCount)
    {
        if (CaptureNetCount.Live() is { } count) count.TryCount = tryCount;
        AnimActivator.PlayAnimations(m_Net.Live(), c_BreakingNet);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // A single & looks for both bands even when the first is missing; && would leave the
        // second unassigned. They start off screen, before a tween moves them.
        if (FindComponent(out m_TopPart, "TopPart") & FindComponent(out m_BotPart, "BotPart")) Place(c_OffScreen);
        FindComponent(out m_TweenIn, "TweenIn");
        FindComponent(out m_TweenOut, "TweenOut");
        FindComponent(out m_TextName, "BuddyName");
        FindComponent(out m_StarBar, "StarsBar");
        FindComponent(out m_Hint, "Hint");
        FindGameObject(out m_Game, "Game");
        FindGameObject(out m_Net, "Net");
        // Inactive objects are included, so parts that start hidden are found too.
        CaptureNetCount = Object.GetBelow<CaptureNetCount>(includeInactive: true);
        Difficulty = Object.GetBelow<CaptureDifficulty>(includeInactive: true);
        Fleeing = Object.GetBelow<HoldButtonText>(includeInactive: true);
        // Stays null when the object is missing, in spite of its type; QTEInput does the same.
        if (FindComponent<CaptureLifeBar>(out var life, "LifeBar")) LifeBar = life;
        if (FindComponent<QTEInput>(out var input, "QTEInput")) QTEInput = input;
        // Gives OnUpdate a tween to read before the first FadeIn.
        m_CurrentFade = m_TweenIn;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_CurrentFade.Live() is { } fade) Place(fade.Value);
    }

    /// <param name="away">Units that both bands are away from their edges.</param>
    void Place(float away)
    {
        // Opposite signs move the bands apart: 1000 puts the top one at 1000 and the bottom one at
        // -1000, and 0 brings both to rest.
        if (m_TopPart != null) m_TopPart.AnchoredPosition = new(0, away);
        if (m_BotPart != null) m_BotPart.AnchoredPosition = new(0, -away);
    }
}
