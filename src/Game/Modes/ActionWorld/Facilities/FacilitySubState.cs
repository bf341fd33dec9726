using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>A visit inside a building. Its rooms stand far above the world; whoever leaves is back where he came in.</summary>
public sealed class FacilitySubState(ActionWorldPlayState playState) : AWSubState(playState, EActionWorldSubState.Facility)
{
    const string c_Indoor = "Facilities/Indoor/";
    const float c_Blink = 0.25f;

    static readonly Vector3 s_Place = new(0, 10000, 0);

    EFacility? m_Facility;
    string m_FacilityID = "";
    (Vector3 Position, Quaternion Rotation) m_Exit;
    SceneObject? m_Indoor;

    public void StartFacility(EFacility facility, string facilityId)
    {
        if (m_Facility != null) return;
        (m_Facility, m_FacilityID) = (facility, facilityId);
        GoInTheDark(EActionWorldSubState.Facility);
    }

    public void GoOut() => GoInTheDark(EActionWorldSubState.Exploration);

    public override void Enter()
    {
        base.Enter();
        if (VoduzManager.Player is { } player && player != null) m_Exit = (player.Object.Position, player.Object.Rotation);
        CreateFacility();
        PlaySound(EFmodEvent.Facilities_EnterFacility1);
        PlayMusic(EFmodEvent.BackgroundMusic_RestStopMusic1);
        BlackFader.FadeOut(fadeTime: c_Blink);
    }

    public override void Exit()
    {
        base.Exit();
        if (m_Indoor != null)
        {
            m_Indoor.Destroy();
            if (VoduzManager.Player is { } player && player != null)
            {
                player.Object.Place(m_Exit.Position, m_Exit.Rotation);
                CameraManager.SwapCamera(ECameraType.Voduz, null, player.CameraTarget, cut: true);
            }
        }
        (m_Facility, m_Indoor) = (null, null);
        PlaySound(EFmodEvent.Facilities_ExitFacility1);
        PlayMusic(EFmodEvent.BackgroundMusic_ActionWorldMusic1);
        BlackFader.FadeOut(fadeTime: c_Blink);
    }

    void CreateFacility()
    {
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, c_Indoor + m_Facility) is not { } template)
        {
            TQLog.Error("Facility is null");
            GoOut();
            return;
        }
        m_Indoor = template.Copy(s_Place, Quaternion.Identity, keepName: true);
        if (m_Indoor.Get<Facility>() is not { } facility) return;
        facility.LoadData(m_FacilityID);
        if (VoduzManager.Player is { } player && player != null) facility.TeleportInside(player);
    }

    /// <summary>Another place is there at once; nobody sees how.</summary>
    void GoInTheDark(EActionWorldSubState state) => BlackFader.FadeIn(() =>
    {
        if (m_ActionWorldPlayState.SubFSM != null) ChangeTo(state);
    }, c_Blink);

    static void PlaySound(Guid sound) => new SoundEvent(sound).Play();
}
