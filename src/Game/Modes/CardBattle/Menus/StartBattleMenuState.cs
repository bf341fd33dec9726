using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Services.Input;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Who is ahead, and which team shall fight. Where a countdown runs, it begins by itself after ten seconds. An empty team fights nobody.</summary>
public abstract class StartBattleMenuState : MenuState
{
    protected const string c_Lessons = "LessonsButton";
    const float c_TimeAutolaunch = 10;

    protected Text m_EnemyNameText = null!;
    protected PartyTeamsRenderer? m_PartyTeamsRdr;
    Button m_ValidButton = null!;
    Text? m_TimerText;
    Image? m_CountdownFill;
    TQTimer? m_AutolaunchTimer;
    int m_TimeLeft;
    bool m_IsTimeUp, m_IsReady;

    protected StartBattleMenuState(EAppState reference) : base(reference) => (m_PrefabPath, m_BackgroundBehaviour, IsFullscreenState) = ("Menu/Battle/", EBackBehaviour.Hidden, false);

    protected virtual EBattleMode Mode => EBattleMode.Raid;

    public override void Enter()
    {
        FirstVisit.Begin();
        LoadPrefab(EBundle.UI);
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateRenderer(ref m_PartyTeamsRdr);
        UnloadPrefab();
        RemoveTQComponent(ref m_AutolaunchTimer);
    }

    /// <summary>Without a selected control, Return and the pad's A begin the fight.</summary>
    public override void FrontUpdate()
    {
        base.FrontUpdate();
        // When time runs out during a press or below another screen, this waits until that is over.
        if (m_IsTimeUp && !IsUnsafeUIEvent)
        {
            m_IsTimeUp = false;
            SimulateButtonPressC("Valid");
        }
        if (IsUnsafeUIEvent || UserInterface.Current is not { Focus.IsVisible: false }) return;
        if (GamepadController.GetButtonDown(EGamepadButton.A) || GamepadController.GetButtonDown(EKey.Return)) SimulateButtonPressC("ValidButton");
    }

    /// <summary>Only the first call counts; the scene ends with it.</summary>
    public virtual void StartBattle()
    {
        WriteValue(BattleManager.c_TeamID, m_PartyTeamsRdr?.CurrentTeamRenderer?.Team.ID);
        WriteValue(EStateExchange.BattleMode, Mode);
        GameManager.Instance.Live()?.ChangeScene(EGameScene.Battle);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponent(out m_ValidButton, "ValidButton");
        if (FindGameObject(out var teams, "PartyMenuTeam"))
        {
            m_PartyTeamsRdr = AddStateRenderer<PartyTeamsRenderer>(teams);
            m_PartyTeamsRdr.OnSelectedTeamChanged += _ => ShowReady();
        }
        FindComponent(out m_EnemyNameText, "BossNameText");
        m_TimerText = m_GuiPrefab!.Find("TimerText")?.Get<Text>();
        m_CountdownFill = m_GuiPrefab.Find("CountdownFill")?.Get<Image>();
        (m_TimeLeft, m_IsReady) = (-1, false);
        if (m_GuiPrefab!.Find("Countdown") != null)
        {
            m_AutolaunchTimer = AddTQComponent<TQTimer>();
            (m_AutolaunchTimer.CallOnEndAtShutdown, m_AutolaunchTimer.OnEnd, m_AutolaunchTimer.SetValue) = (false, () => m_IsTimeUp = m_IsReady, OnAutolaunchTimerValueChanged);
        }
        ShowReady();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Valid")) StartBattle();
        else if (button.Name.Contains("Cancel")) CloseWithAnim();
        else return false;
        return true;
    }

    /// <summary>Whether the chosen team has somebody, and what to do if not. The countdown begins with a team that has.</summary>
    protected void ShowReady()
    {
        bool wasReady = m_IsReady;
        m_IsReady = m_PartyTeamsRdr?.CurrentTeamRenderer?.Slots.Any(static buddy => buddy.Species != EBuddy.None) == true;
        if (m_ValidButton != null) m_ValidButton.Interactable = m_IsReady;
        m_GuiPrefab.Live()?.Find(c_Lessons)?.Get<Button>()?.Interactable = m_IsReady;
        m_GuiPrefab.Live()?.Find("NobodyReady")?.SetActive(!m_IsReady);
        m_GuiPrefab.Live()?.Find("Countdown")?.SetActive(m_IsReady);
        if (wasReady == m_IsReady) return;
        m_IsTimeUp = false;
        if (m_AutolaunchTimer is { TQActive: true }) m_AutolaunchTimer.StopTimer(callOnEnd: false);
        if (m_IsReady) m_AutolaunchTimer?.StartTimer(c_TimeAutolaunch, ETimerStyle.Linear, growValue: false);
    }

    void OnAutolaunchTimerValueChanged(float left)
    {
        if (m_CountdownFill != null) m_CountdownFill.FillAmount = left;
        int seconds = Math.Max(0, (int)MathF.Ceiling(left * c_TimeAutolaunch));
        if (seconds == m_TimeLeft) return;
        m_TimeLeft = seconds;
        if (m_TimerText != null) m_TimerText.Value = seconds.ToString();
    }
}
