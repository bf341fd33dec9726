using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Services.Input;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Screens;

public abstract partial class GenericAppState
{
    protected const float c_FadeTime = 0.5f;
    const int c_FramesToUnlock = 2;
    const float c_SleepTimeout = 30;

    static EScreenOri s_LastScreenOri = EScreenOri.Undefined;

    public static bool IsLandscape => s_LastScreenOri == EScreenOri.Landscape;

    /// <summary>Leaves without any animation.</summary>
    public void CloseImmediatly()
    {
        Fsm?.BackToFrontPreFadeOut();
        EndState();
    }

    /// <param name="done">Called when the animation has ended; the state leaves after that.</param>
    public void CloseWithAnim(Action? done = null)
    {
        Fsm?.BackToFrontPreFadeOut();
        PlayLockedAnimations("", true, () => End(done), true);
    }

    /// <summary>Fades to black, and leaves the screen like that.</summary>
    public void CloseWithFade(Action? done = null, float fadeTime = c_FadeTime)
    {
        Fsm?.BackToFrontPreFadeOut();
        LockedBlackFadeIn(() => End(done), fadeTime);
    }

    protected void CloseWithAnimAndFade(Action? done = null, float fadeTime = c_FadeTime)
    {
        AnimActivator.PlayAnimations(m_GuiPrefab, "", mirrored: true);
        CloseWithFade(done, fadeTime);
    }

    protected void CloseWithAnimThenFade(Action? done = null, float fadeTime = c_FadeTime)
    {
        Fsm?.BackToFrontPreFadeOut();
        PlayLockedAnimations("", true, () => CloseWithFade(done, fadeTime), true);
    }

    public void FadeAndReload() => FadeAndReload(null);

    /// <summary>Fades to black, then loads the scene that the exchange table names.</summary>
    public void FadeAndReload(Action? done, float fadeTime = c_FadeTime)
    {
        // Without that machine nobody would bring the sounds back.
        if (GameAppState.ActiveSubFsm != null) UnloadingState.FadeOutAudio();
        LockedBlackFadeIn(() =>
        {
            done?.Invoke();
            Reload();
        }, fadeTime);
    }

    protected virtual void Reload()
    {
        EndState();
        BaseSceneManager.ReloadScene();
    }

    /// <summary>To black, with all input locked until the frame after.</summary>
    protected void LockedBlackFadeIn(Action? onEndFade = null, float fadeTime = c_FadeTime)
    {
        // The state may be gone by the end; the lock must open all the same.
        var ui = m_RegisterUI;
        ui?.LockInputEvents();
        BlackFader.FadeIn(() =>
        {
            try { onEndFade?.Invoke(); }
            finally { CoroutineManager.DelayOneFrame(() => ui?.UnlockInputEvents(), mode: ECoroutinePersistanceMode.Persistent); }
        }, fadeTime);
    }

    /// <summary>From black to the picture.</summary>
    /// <param name="useDelayFromUnlockInputs">Input stays locked for two more frames.</param>
    protected void LockedBlackFadeOut(Action? onEndFade = null, float fadeTime = c_FadeTime, bool useDelayFromUnlockInputs = false)
    {
        var ui = m_RegisterUI;
        ui?.LockInputEvents();
        BlackFader.FadeOut(() =>
        {
            if (useDelayFromUnlockInputs) CoroutineManager.DelayFrames(c_FramesToUnlock, () => ui?.UnlockInputEvents(), mode: ECoroutinePersistanceMode.Persistent);
            else ui?.UnlockInputEvents();
            onEndFade?.Invoke();
        }, fadeTime);
    }

    protected void PlayLockedAnimations(string animNameToPlay, bool mirrored, Action? onEndAnimation, bool useDelayFromUnlockInputs) =>
        PlayLockedAnimations(m_GuiPrefab, animNameToPlay, mirrored, onEndAnimation, useDelayFromUnlockInputs);

    protected void PlayLockedAnimations(SceneObject? root, string animNameToPlay, bool mirrored, Action? onEndAnimation, bool useDelayFromUnlockInputs)
    {
        if (m_RegisterUI != null) m_RegisterUI.PlayLockedAnimations(root, animNameToPlay, mirrored, onEndAnimation, useDelayFromUnlockInputs);
        else onEndAnimation?.Invoke();
    }

    /// <summary>Turns the picture of a phone; a desktop's window stays as it is.</summary>
    protected void SetLandscape(bool landscape)
    {
        bool isLandscape = Uninput.IsLandscape;
        if (s_LastScreenOri == EScreenOri.Undefined) s_LastScreenOri = isLandscape ? EScreenOri.Landscape : EScreenOri.Portrait;
        if (landscape == IsLandscape) return;
        s_LastScreenOri = landscape ? EScreenOri.Landscape : EScreenOri.Portrait;
        Uninput.ActivateScreenAutoRotate(landscape, landscape, !landscape, !landscape);
        OnLandscapeChanged(landscape);
    }

    /// <summary>Whether the screen may go dark while nobody touches it.</summary>
    protected static void SetSleepTimeOut(bool timeOut) => Device.SleepTimeout = timeOut ? c_SleepTimeout : null;

    protected virtual void OnLandscapeChanged(bool landscape) { }

    void End(Action? done)
    {
        EndState();
        done?.Invoke();
    }
}
