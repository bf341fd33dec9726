using System.Globalization;
using System.Text;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>What names are to the eye. Those that one could take for each other at a glance have one look, and only one player gets it.</summary>
static class Looks
{
    /// <summary>Any accent is one, whichever it is.</summary>
    const char c_Accent = '´';

    /// <summary>Dots, rings, waves and lines. Cedillas are well seen.</summary>
    const string c_Below = "\u0323\u0324\u0325\u032D\u032E\u0330\u0331";

    /// <summary>
    /// Small letters, digits and signs that are one, as they are or as capitals, in whichever alphabet. Each stands in one group, and for all others in
    /// it its first.
    /// </summary>
    static readonly string[] s_Twins =
    [
        "aаα", "b8вβ", "cс", "eеε", "gց", "hнңӈӊҥһհη", "il1ıιіӏլ", "jјյϳ", "kĸкқӄҝҟҡκ", "mмӎμ", "nпπոν", "oοоօဝ0ѻ", "pрҏρք", "qզգ", "rгґғҕӷӻγ", "s5ѕտ", "tтҭτ", "uսմ",
        "vѵ", "xхҳӽӿχ", "yуүұυ", "z2ζ", "æӕ", "đð", "ħћ", "σς", "3зҙӡ", "6б", "ѳөθ", "фφ", "ѱψ", "жҗ", "лӆ", "чҷӌҹ",
        "םס", "ון", "كکڪػؼ", "يیىېےۍێ", "هہەھۀۂۃة",
        "カ力ヵ", "ロ口囗", "タ夕", "ニ二", "ハ八", "エ工ェ", "ト卜", "ヘへ", "リり", "ー一", "オ才ォ", "ヌ又", "チ千干于", "セ七", "ヒ匕", "ノ丿", "ム厶", "ミ三", "ケヶ",
        "アァ", "イィ", "ウゥ", "ツッ", "ヤャ", "ユュ", "ヨョ", "ワヮ", "あぁ", "いぃ", "うぅ", "えぇ", "おぉ", "つっ", "やゃ", "ゆゅ", "よょ", "わゎ",
        "日曰", "土士", "未末", "己已巳", "人入", "黄黃", "清淸", "青靑", "真眞", "内內", "黒黑", "高髙", "教敎", "強强", "歩步", "毎每", "温溫", "産產", "呉吳吴",
        "戸戶户", "説說", "緑綠", "録錄", "値值", "奥奧", "巣巢", "横橫", "顔顏", "郎郞", "าๅ", "ѣҍ",
    ];

    static readonly Dictionary<char, char> s_First = s_Twins.SelectMany(static group => group.Select(twin => (twin, group[0]))).ToDictionary();

    /// <summary>Greek letters are taken for what their capitals look like. Some small ones look like others, and a dot or line below, or a hook in place of another dot, is hardly seen: who comes later with one needs another name.</summary>
    public static IEnumerable<string> All(string name)
    {
        string small = name.Replace('η', 'n').Replace('ν', 'v').Replace('υ', 'u').Replace('γ', 'y').Replace('ω', 'w').Normalize(NormalizationForm.FormD).Replace("i\u0309", "i");
        return new[] { Of(name), Of(string.Concat(small.Where(static sign => !c_Below.Contains(sign)))) }.Distinct();
    }

    public static string WithoutAccents(string look) => look.Replace($"{c_Accent}", "");

    /// <summary>Signs between letters are easily overlooked, and count for nothing; so do zeros that are dots. The database knows this as look_of: the tables keep it beside each name.</summary>
    public static string Of(string name)
    {
        var look = new StringBuilder();
        foreach (char sign in name.Replace('Ҫ', 'Ç').Replace('ҫ', 'ç').Normalize(NormalizationForm.FormD))
        {
            if (sign is '.' or '-' or '_' or '٠' or '۰') continue;
            char c = char.IsDigit(sign) ? (char)('0' + CharUnicodeInfo.GetDecimalDigitValue(sign)) : char.ToLowerInvariant(sign);
            if (c is < '\u0300' or > '\u036F') look.Append(s_First.GetValueOrDefault(c, c));
            else if (look.Length > 0 && look[^1] != c_Accent) look.Append(c_Accent);
        }
        return look.Replace("rn", "m").Replace("vv", "w").Replace("เเ", "แ").Replace("ьi", "ы").ToString();
    }
}
