using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>Base of what the player does in the exploration world.</summary>
public abstract class AWSubState(ActionWorldPlayState playState, EActionWorldSubState reference) : ProjectAppState(reference)
{
    protected ActionWorldPlayState m_ActionWorldPlayState = playState;

    protected void ChangeTo(EActionWorldSubState state) => m_ActionWorldPlayState.SubFSM!.ChangeState(state);

    protected static void PlayMusic(Guid music)
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlayMusic(music, c_FadeTime);
    }
}
