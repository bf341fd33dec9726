using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Looks;

namespace PawBrawl.Menus.Start;

/// <summary>The characters beside the title. Now and then one of them is glad to see the player.</summary>
public sealed class TitleStage : TQBehaviour
{
    const float c_Rest = 2.5f;
    const string c_Act = "CheerfulEmote";

    Animator[] m_Characters = [];
    float m_Rested;
    int m_Next;

    protected override void OnStart()
    {
        base.OnStart();
        m_Characters = [.. Object.GetAll<Animator>()];
        if (Object.Find("Voduz") is { } avatar) PawBrawlRessourcesHelper.InstantiateVoduzAvatarUI(avatar, shop: false);
        foreach (var renderer in Object.GetAll<MeshRenderer>()) renderer.Material.SetColor("_TeamColor", ItemPhoto.OwnColor);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_Rested += World.Clock.Delta;
        if (m_Rested < c_Rest || m_Characters.Length == 0) return;
        m_Rested = 0;
        m_Characters[m_Next++ % m_Characters.Length].SetTrigger(c_Act);
    }
}
