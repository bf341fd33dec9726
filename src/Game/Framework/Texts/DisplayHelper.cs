using System.Globalization;
using PawBrawl.Texts;

namespace PawBrawl.Framework.Texts;

/// <summary>Numbers and times as players read them, in the culture of the texts around them.</summary>
public static class DisplayHelper
{
    public const int OneMillion = 1_000_000;

    const string c_TimerYear = "TimerLeftYear", c_TimerMonth = "TimerLeftMonth", c_TimerWeek = "TimerLeftWeek", c_TimerDay = "TimerLeftDay";
    const string c_TimerHour = "TimerLeftHour", c_TimerMinute = "TimerLeftMinute", c_TimerSecond = "TimerLeftSecond", c_TimerTwo = "TimerLeftTwo";
    const int c_DaysInYear = 365, c_DaysInMonth = 31, c_DaysInWeek = 7, c_HoursInDay = 24, c_MinutesInHour = 60;
    const int c_NamedUnits = 4;

    static CultureInfo? m_CurrentCultureInfo;

    public static CultureInfo CurrentCultureInfo => m_CurrentCultureInfo ??= FindCulture();

    public static string DisplayWithThousandsSeparator(long value, string format) => InEach(() => value.ToString(format, CurrentCultureInfo));
    public static string DisplayWithThousandsSeparator(double value, string format) => InEach(() => value.ToString(format, CurrentCultureInfo));

    /// <summary>How far something is: 912 / 1,050.</summary>
    public static string DisplayProgress(long value, long goal) => Localization.Join("{0} / {1}", DisplayWithThousandsSeparator(value, "n0"), DisplayWithThousandsSeparator(goal, "n0"));

    public static string DisplayWithUnit(long value) => DisplayWithUnit(value, "F1", "", "");
    public static string DisplayWithUnit(float value) => DisplayWithUnit(value, "F1", "", "");

    /// <summary>In full below the minimum.</summary>
    public static string DisplayWithUnit(double value, double minValueWithoutUnit) =>
        value < minValueWithoutUnit ? value.ToString(CultureInfo.InvariantCulture) : DisplayWithUnit(value, "F1", "", "");

    /// <summary>1500 as 1.5k; beyond T the units go on as aa, ab ...</summary>
    /// <param name="intFormat">For what comes out whole.</param>
    public static string DisplayWithUnit(double value, string format, string intFormat, string unitSeparator) => InEach(() => WithUnit(value, format, intFormat, unitSeparator));

    static string WithUnit(double value, string format, string intFormat, string unitSeparator)
    {
        int unit = 0;
        double scaled = value;
        for (; scaled >= 1000; unit++) scaled = value / Math.Pow(1000, unit + 1);
        string number = scaled.ToString(scaled == Math.Floor(scaled) ? intFormat : format, CurrentCultureInfo);
        if (unit == 0) return number + unitSeparator;
        if (unit <= c_NamedUnits) return number + unitSeparator + Localization.GetLocalizedText($"NumberUnit_{unit}");
        int letters = unit - c_NamedUnits - 1;
        return $"{number}{unitSeparator}{(char)('a' + letters / 26)}{(char)('a' + letters % 26)}";
    }

    /// <summary>With the sign where the language has it.</summary>
    public static string DisplayPercent(object number) => Localization.GetLocalizedText("Percent", number);

    /// <summary>One unit, rounded up.</summary>
    public static string DisplayCasual(TimeSpan duration) =>
        duration.TotalDays >= 1 ? Up(duration.TotalDays, "DurationDays")
        : duration.TotalHours >= 1 ? Up(duration.TotalHours, "DurationHours")
        : duration.TotalMinutes >= 1 ? Up(duration.TotalMinutes, "DurationMinutes")
        : Up(duration.TotalSeconds, "DurationSeconds");

    /// <summary>05:07, 1:02:03 or 1.02:03:04.</summary>
    public static string DisplayTimeSpan(TimeSpan duration) => duration.ToString(
        duration.TotalMinutes < c_MinutesInHour ? @"mm\:ss" : duration.TotalDays >= 1 ? @"d\.hh\:mm\:ss" : @"h\:mm\:ss", CultureInfo.InvariantCulture);

    /// <summary>Minutes and seconds; minutes do not wrap into hours.</summary>
    public static string DisplayTimer(TimeSpan duration)
    {
        int seconds = (int)duration.TotalSeconds;
        return $"{seconds / 60:00}:{seconds % 60:00}";
    }

    /// <summary>The day in numbers, as the language writes it.</summary>
    public static string DisplayDate(DateTimeOffset date) => InEach(() => date.ToString("d", CurrentCultureInfo));

    public static string DisplayTimeSpanMinutesSeconds(TimeSpan duration) => duration.ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    public static string DisplayTimeSpanHighestUnit(double ticks) => DisplayTimeSpanHighestUnit(new TimeSpan((long)ticks));

    /// <summary>The two largest units.</summary>
    public static string DisplayTimeSpanHighestUnit(TimeSpan duration)
    {
        var (a, firstUnit, b, secondUnit) = duration switch
        {
            { TotalDays: > c_DaysInYear } => (duration.Days / c_DaysInYear, c_TimerYear, duration.Days % c_DaysInYear / c_DaysInMonth, c_TimerMonth),
            { TotalDays: > c_DaysInMonth } => (duration.Days / c_DaysInMonth, c_TimerMonth, duration.Days % c_DaysInMonth / c_DaysInWeek, c_TimerWeek),
            { TotalDays: > c_DaysInWeek } => (duration.Days / c_DaysInWeek, c_TimerWeek, duration.Days % c_DaysInWeek, c_TimerDay),
            { TotalHours: >= c_HoursInDay } => (duration.Days, c_TimerDay, duration.Hours, c_TimerHour),
            { TotalMinutes: >= c_MinutesInHour } => (duration.Hours, c_TimerHour, duration.Minutes, c_TimerMinute),
            _ => (duration.Minutes, c_TimerMinute, duration.Seconds, c_TimerSecond),
        };
        string text = Localization.GetLocalizedText(firstUnit, a);
        return b >= 1 ? Localization.GetLocalizedText(c_TimerTwo, text, Localization.GetLocalizedText(secondUnit, b)) : text;
    }

    /// <summary>Before anybody else hears of the new language: who says his texts again needs its numbers and names.</summary>
    internal static void OnLoadLanguage() => m_CurrentCultureInfo = null;

    /// <summary>The machine's own culture for a language that no culture is named after.</summary>
    static CultureInfo FindCulture()
    {
        string language = Localization.TextLanguage.ToString();
        if (Language.CultureOf(language) is { } known)
        {
            try { return CultureInfo.GetCultureInfo(known); }
            catch (CultureNotFoundException) { return CultureInfo.InvariantCulture; } // the system was told to know none
        }
        var named = CultureInfo.GetCultures(CultureTypes.AllCultures).FirstOrDefault(c => c.EnglishName == language);
        return named != null ? CultureInfo.CreateSpecificCulture(named.TwoLetterISOLanguageName) : CultureInfo.InstalledUICulture;
    }

    /// <summary>On the screen, it follows when the language changes. Digits alone are the same in all.</summary>
    static string InEach(Func<string> say)
    {
        string text = say();
        return text.AsSpan().ContainsAnyExceptInRange('0', '9') ? Localization.Remember(text, () => InEach(say)) : text;
    }

    static string Up(double value, string unit) => Localization.GetLocalizedText(unit, (long)Math.Ceiling(value));
}
