using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Modes.ActionWorld.Exploration;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>A visit inside a building. Its rooms stand far above the world; whoever leaves is back where he came in.</summary>
public sealed class FacilitySubState(ActionWorldPlayState playState) : AWSubState(playState, EActionWorldSubState.Facility)
{
    const string c_Indoor = "Facilities/Indoor/";

    static readonly Vector3 s_Place = new(0, 10000, 0);

    EFacility? m_Facility;
    Vector3 m_ExitPosition;
    SceneObject? m_Visitor, m_Indoor;

    public void StartFacility(EFacility facility, SceneObject visitor)
    {
        if (m_Facility != null) return;
        (m_Facility, m_Visitor) = (facility, visitor);
        ChangeTo(EActionWorldSubState.Facility);
    }

    public void GoOut()
    {
        BringBack();
        ChangeTo(EActionWorldSubState.Exploration);
    }

    public override void Enter()
    {
        base.Enter();
        m_ExitPosition = m_Visitor.Live()?.Position ?? default;
        CreateFacility();
        PlaySound(EFmodEvent.Facilities_EnterFacility1);
        PlayMusic(EFmodEvent.BackgroundMusic_RestStopMusic1);
    }

    public override void Exit()
    {
        base.Exit();
        BringBack();
        m_Indoor.Live()?.Destroy();
        (m_Facility, m_Visitor, m_Indoor) = (null, null, null);
        PlaySound(EFmodEvent.Facilities_ExitFacility1);
        PlayMusic(EFmodEvent.BackgroundMusic_ActionWorldMusic1);
    }

    void CreateFacility()
    {
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, c_Indoor + m_Facility) is not { } template)
        {
            TQLog.Error("Facility is null");
            return;
        }
        m_Indoor = template.Copy(s_Place, Quaternion.Identity, keepName: true);
        if (m_Visitor != null) m_Visitor.Position = s_Place;
    }

    void BringBack()
    {
        if (m_Visitor != null) m_Visitor.Position = m_ExitPosition;
    }

    static void PlaySound(Guid sound)
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlaySound(sound);
    }
}
