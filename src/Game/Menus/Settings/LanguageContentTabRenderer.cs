using PawBrawl.App.Panels;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Settings;

/// <summary>In which language the game speaks, from the next word on: a card for each that has a table of texts, named as <see cref="ESystemLanguage"/> has it.</summary>
public sealed class LanguageContentTabRenderer : TabsContentRenderer
{
    /// <summary>There is more than one.</summary>
    public static bool HasChoice => Enum.GetValues<ESystemLanguage>().Count(IsSpoken) > 1;

    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (!Enum.TryParse(toggle.Name, out ESystemLanguage language)) return false;
        if (!onOff) return true;
        MainSave.Language = language;
        Localization.LoadLanguage(language);
        // The services write them in the language of whoever asks.
        if (ClientPlayFabManager.IsLogged) MainLobbyGraphQLRequestsManager.QueryPollForMails();
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        foreach (var language in Enum.GetValues<ESystemLanguage>()) Root!.Find(language.ToString())?.SetActive(IsSpoken(language));
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        Root.Live()?.Find(Localization.TextLanguage.ToString())?.Get<Toggle>()?.SetSilently(true);
    }

    static bool IsSpoken(ESystemLanguage language) => World.Assets.Exists(typeof(TextAsset), $"{GameContent.c_Texts}/{language}");
}
