using PawBrawl.App.Scenes;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Results;

/// <summary>The stage on which the best player of a match is shown: its title moves, its lights pulse.</summary>
public sealed class PBEndGameManager : LobbySceneManager
{
    const string c_Title = "TilingMVPText", c_TitleAnimation = "ScalingTilingMVP", c_PowerEmissive = "_PowerEmissive";
    const float c_PulseTime = 0.5f, c_PulsePower = 0.2f;

    SceneObject? m_TilingMVPText;
    TQTimer m_LightFxTimer = null!;

    public static new PBEndGameManager? Instance => GameManager.Instance as PBEndGameManager;

    /// <summary>The player has left the stage by a press; else it went by itself.</summary>
    public bool IsAskedToGoOn { get; set; }

    /// <summary>Mirrored, the title goes away for good.</summary>
    public void PlayMVPTextAnim(bool mirrored) => AnimActivator.PlayAnimations(Object, c_TitleAnimation, mirrored, () =>
    {
        if (mirrored) m_TilingMVPText.Live()?.Destroy();
    });

    /// <summary>Lets the lights swell, or fade when mirrored, also for who goes on while they still swell.</summary>
    public void StartLightBackgroundAnim(bool mirrored)
    {
        if (m_LightFxTimer.TQActive) m_LightFxTimer.StopTimer();
        m_LightFxTimer.StartTimer(c_PulseTime, ETimerStyle.Linear, growValue: !mirrored);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_TilingMVPText!, c_Title);
        SetPower(0);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_LightFxTimer = ComponentContainer.AddTQComponent<TQTimer>();
        m_LightFxTimer.SetValue = SetPower;
    }

    protected override void UpdateCheatCodes(InputDevices keys)
    {
        base.UpdateCheatCodes(keys);
        PBCheatCodeManager.UpdateKeyboardCheatCode();
    }

    static void SetPower(float part) => Visuals.Current.Globals.SetFloat(c_PowerEmissive, part * c_PulsePower);
}
