using System.Text.RegularExpressions;
using PawBrawl.Data.Sheets;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface.Checks;
using PawBrawl.Engine.Interface.Fonts;
using PawBrawl.Texts;

namespace PawBrawl.Checks;

/// <summary>
/// The tables of texts, and every text that a template shows by its id. A language's table is complete as soon as it is there:
/// all texts of the English one with the same places and marks, in letters that every machine can show, and not too long.
/// </summary>
public sealed partial class TextCheck : IContentCheck
{
    sealed record Entry(string Text, int Line);

    /// <summary>Where the game writes texts that stand in no template, and which.</summary>
    static readonly (string Template, string Place, string Ids)[] s_Said =
    [
        ("UI/PawBrawl/Menu/FTUE/Guide", "Instruction/Text", "^(FTUEInstruction_(?!Skip)|FTUELobby_|FTUEVivuvevIvovaruva_|GameVSBot_|FTUERewardEarnedInstruction_|FTUECardBattle_(?!Task))"),
        ("UI/Common/LoadingLook", "LoadingCustomText", "^TooltipMessage_"),
        ("UI/PawBrawl/Menu/MainLobby/SkillInfo", "DescriptionText", "^[EP]S_Desc_"),
        ("UI/PawBrawl/Menu/MainLobby/SkillInfo", "SkillName", "^[EP]S_Name_"),
        ("UI/Kit/ItemCard", "ItemName", "^MG_Item_(Boots|Gloves|Trousers|Tunic|Hat|Glasses|Pack|Hair|Face|Mouth|Emoticon|Gesture|Message|Spray|Candy|Cheese|Electric|Frostveil|Gilded|Lantern|Midnight|Reef|Royal|Snow|Storm|Sunset)"),
        ("UI/Game/Hud/Announcements", "KillAnnouncementText", "^(Ace$|Kill_)"),
        ("UI/Game/Hud/Announcements", "NormalAnnouncementText", "^(Team)?(Leading|NotLeading|CloseFight)$|^AllyDisconnected$|^30sLeft$"),
        ("UI/Common/PopUps/Frame", "Title", "^(AskNotificationPopupTitle|Confirmation|BuddyClasses|DayWins.Title|.*Popup\\w*Title|Gps\\w+Title|.*Warning\\w*Title|LeaveMatch.Title|QuitGame.Title|Delete\\w+Title|PlayedElsewhereTitle|FleeBattle\\w+Title|MinAppVersionErrorTitle|FullDisk.Title|ResetProgression|Party_InviteTitle|EquipmentUnlocked|SkinUnlocked|ForgottenPassword|Shop.MoreLumite|PlayFabMatched|Zenith_BenefitsTitle|Ui_RulesTitle)$"),
        ("UI/Common/PopUps/PawBrawl/ClassDescription", "DescriptionText", "^BuddyClass_\\w+_Desc$"),
        ("UI/Common/PopUps/DialoguePopUp", "PopUpText", "^(Let's duel under this tree|Would you want to rest your buddies .)$"),
    ];

    public string Check(Assets assets, Action<ContentError> report)
    {
        var english = ReadTable(assets, Language.c_English, report);
        if (english.Count == 0) report(new ContentError($"{GameContent.c_Texts}/English.texts", 0, "", "there are no English texts"));
        string[] languages = [.. assets.Files.Where(static f => f.Extension == ".texts" && f.Address.StartsWith(GameContent.c_Texts + "/")).Select(static f => Path.GetFileName(f.Address)).Order(StringComparer.Ordinal)];
        foreach (string language in languages)
        {
            if (Language.CultureOf(language) == null) report(new ContentError($"{GameContent.c_Texts}/{language}.texts", 0, "", "the game is not made for a language of this name"));
            else Compare(language, language == Language.c_English ? english : ReadTable(assets, language, report), english, report);
        }
        CheckRoom(assets, languages, english.Keys, report);
        int shown = 0;
        foreach (var file in assets.Files.Where(static f => f.Extension is ".xml" or ".scene"))
        {
            var lines = file.ReadText().Split('\n');
            for (int i = 0; i < lines.Length; i++)
                foreach (System.Text.RegularExpressions.Match match in ShownId().Matches(lines[i]))
                {
                    shown++;
                    if (!english.ContainsKey(match.Groups[1].Value)) report(new ContentError(file.Name, i + 1, "", $"there is no text '{match.Groups[1].Value}'"));
                }
        }
        return $"{english.Count} texts in {languages.Length} language{(languages.Length > 1 ? "s" : "")}, shown {shown} times by templates";
    }

    static Dictionary<string, Entry> ReadTable(Assets assets, string language, Action<ContentError> report)
    {
        var texts = new Dictionary<string, Entry>();
        if (assets.Find(typeof(TextAsset), $"{GameContent.c_Texts}/{language}", "") is not TextAsset table) return texts;
        foreach (var (id, text, line) in LanguageTable.Read(table.Text, (line, fault) => report(new ContentError(table.File, line, "", fault))))
        {
            if (!texts.TryAdd(id, new(text, line))) report(new ContentError(table.File, line, $"text '{id}'", "it is there twice"));
            if (text.Trim().Length == 0) report(new ContentError(table.File, line, $"text '{id}'", "it is empty"));
        }
        return texts;
    }

    static void Compare(string language, Dictionary<string, Entry> table, Dictionary<string, Entry> english, Action<ContentError> report)
    {
        var faces = new Typefaces { Language = language };
        bool lacksFont = faces.LacksOwnFont;
        if (lacksFont) report(new ContentError($"{GameContent.c_Texts}/{language}.texts", 0, "", "the font for it is not there: run tools/fonts.sh, then build again"));
        foreach (string id in english.Keys.Where(id => !table.ContainsKey(id))) Report(0, id, "it is not translated");
        foreach (var (id, (text, line)) in table)
            foreach (string fault in english.TryGetValue(id, out var original) ? Faults(text, original.Text, language, lacksFont ? null : faces) : ["there is no such text in English"]) Report(line, id, fault);

        void Report(int line, string id, string fault) => report(new ContentError($"{GameContent.c_Texts}/{language}.texts", line, $"text '{id}'", fault));
    }

    /// <param name="faces">None leaves out whether there are letters for it.</param>
    static IEnumerable<string> Faults(string text, string english, string language, Typefaces? faces)
    {
        if (!Places.Of(text).ToHashSet().SetEquals(Places.Of(english))) yield return "its places such as {0} are not those of the English text";
        int forms = Language.FormsOf(language);
        if (Places.FormsIn(text).Any(given => given != forms)) yield return $"beside a number a word has {forms} form{(forms > 1 ? "s, parted by |" : "")}";
        if (!Marks(text).Order(StringComparer.Ordinal).SequenceEqual(Marks(english).Order(StringComparer.Ordinal))) yield return "its marks such as <b> are not those of the English text";
        if (IsCrossed(text)) yield return "a mark such as <b> is not closed, or closed before one inside it";
        if (faces == null) yield break;
        string letters = string.Concat(LanguageTable.Clean(Mark().Replace(text, "")).EnumerateRunes().Where(letter => letter.Value is not ('\n' or '\t' or ' ' or '\u00A0') && !faces.ComesWithGame(letter.Value)).Distinct());
        if (letters.Length > 0) yield return $"no font that comes with the game has '{letters}'";
    }

    /// <summary>Every template with the words of each language but English, which is tried with longer ones.</summary>
    static void CheckRoom(Assets assets, string[] languages, IReadOnlyCollection<string> ids, Action<ContentError> report)
    {
        var others = languages.Where(static language => language != Language.c_English && Language.CultureOf(language) != null).ToArray();
        if (others.Length == 0 || World.Loop.TryGet<Engine.Interface.UserInterface>() is not { } ui) return;
        foreach (string language in others)
        {
            Localization.LoadLanguage(language);
            (ui.Faces.Language, ui.Faces.Words) = (language, Localization.Words);
            LayoutCheck.CheckWords(assets, fault => report(fault with { Text = $"{fault.Text}, in {language}" }));
            foreach (var (template, place, some) in s_Said)
                foreach (string id in LayoutCheck.WithoutRoom(assets, template, place, [.. ids.Where(id => Regex.IsMatch(id, some))], Localization.GetLocalizedText))
                    report(new ContentError($"{GameContent.c_Texts}/{language}.texts", 0, $"text '{id}'", $"{template} has no room for it"));
        }
        Localization.LoadLanguage(ui.Faces.Language = Language.c_English);
        ui.Faces.Words = Localization.Words;
    }

    static IEnumerable<string> Marks(string text) => Mark().Matches(text).Select(static mark => mark.Value);

    static bool IsCrossed(string text)
    {
        var open = new Stack<string>();
        foreach (string mark in Marks(text))
        {
            string name = MarkName().Match(mark).Value;
            if (mark[1] != '/') open.Push(name);
            else if (!open.TryPop(out string? last) || last != name) return true;
        }
        return open.Count > 0;
    }

    [GeneratedRegex(@"</?\w+(?:=[^<>]*)?>")] private static partial Regex Mark();
    [GeneratedRegex(@"\w+")] private static partial Regex MarkName();
    [GeneratedRegex(@"(?:=""|>)@([\w./]+)")] private static partial Regex ShownId();
}
