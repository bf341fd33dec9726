using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Stage;

public static class TeamSkins
{
    const int c_TeamSkins = 6;

    extension(PawBrawlHelper)
    {
        /// <summary>Colours scarf, collar and weapon. Softer than the team's colour, which burns in the sun. All teams after Purple share its skin.</summary>
        public static Material? GetTeamSkin(EPawBrawlTeam team) =>
            PawBrawlRessourcesHelper.LoadVoduzSkinMaterial($"Avatar_P{Math.Clamp((int)team + 1, 1, c_TeamSkins)}");
    }
}
