/*
 * Edits a string by keys and pointer and shows it through the text and images below the field.
 * While IsTyping, Type takes each frame's keys and turns them into caret moves or edits; typing,
 * pasting, cutting and erasing all pass through Insert, which replaces the marked range and hands
 * the result to Set. Set stores the value, keeps caret and anchor inside it and raises Changed,
 * and Show brings the picture up to date. The range between m_Anchor and m_Caret is what is
 * marked; when they are equal, nothing is. BeginTyping and EndTyping frame a session, and Ended
 * comes once for each.
 */
using System.Globalization;
using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Engine.Interface;

public enum EInput { Any, Number, Name, Email, Password }

/// <summary>
/// One or more lines to type into. The text "Words" below it shows them, "Hint" is seen while there are none, the images
/// "Caret" and "Marked" are moved to where typing goes on.
/// </summary>
public sealed class InputField : Control, IPointerClick, IDragBegin, IDrag, ISubmit, ISelected, IDeselected
{
    const double c_Blink = 0.53;

    string m_Value = "";
    /// <summary>Places between the characters of <see cref="m_Value"/>, never within a letter of several.</summary>
    int m_Caret, m_Anchor;
    /// <summary>
    /// Real time of the last Show; Blink counts from it, so the caret is lit right after every key
    /// or click.
    /// </summary>
    double m_CaretSince;
    /// <summary>
    /// The value when typing began, which Escape brings back.
    /// </summary>
    string m_Before = "";

    /// <summary>Setting another value tells it, also from code; see <see cref="SetSilently"/>.</summary>
    public string Value { get => m_Value; set => Set(value, tell: true); }

    public EInput Kind { get; set; }

    /// <summary>0 for any number.</summary>
    public int MostLetters { get; set; }

    /// <summary>
    /// Lets Return and pasted text bring in line breaks. Return with control held still submits.
    /// </summary>
    public bool HasLines { get; set; }
    /// <summary>
    /// Stops Insert, and with it typing, pasting, cutting and erasing. The caret still moves,
    /// marked text can be copied, and code can still set Value.
    /// </summary>
    public bool IsReadOnly { get; set; }

    /// <summary>Keys go here.</summary>
    public bool IsTyping { get; private set; }

    public event Action<string>? Changed;

    /// <summary>Return was pressed; comes before the end of typing.</summary>
    public event Action<string>? Submitted;

    /// <summary>It is no longer typed into, for whatever reason.</summary>
    public event Action<string>? Ended;

    public void SetSilently(string value) => Set(value, tell: false);

    public void BeginTyping()
    {
        if (!IsInteractable || IsTyping) return;
        UserInterface.Current!.Focus.Select(Object);
        IsTyping = true;
        // Everything is marked at first, so the first letter typed replaces the old value. A
        // pointer press moves the caret afterwards and undoes this.
        m_Before = m_Value;
        (m_Anchor, m_Caret) = (0, m_Value.Length);
        Show();
    }

    public void EndTyping()
    {
        if (!IsTyping) return;
        // Cleared before the event, so a listener that disables the field or calls this again does
        // not raise Ended twice.
        IsTyping = false;
        Show();
        Ended?.Invoke(m_Value);
    }

    void ISubmit.OnSubmit() => BeginTyping();
    void ISelected.OnSelected() { }
    void IDeselected.OnDeselected() => EndTyping();

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        // A double click marks the word around the caret: in "red fox" with the caret at 5, the
        // edges are 4 and 7.
        if (e.ClickCount < 2 || !IsTyping) return;
        (m_Anchor, m_Caret) = (WordEdge(m_Caret, -1), WordEdge(m_Caret, 1));
        Show();
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (e.Id < -1 || !IsInteractable) return;
        // Has to come before the caret is placed, because it marks the whole value.
        BeginTyping();
        m_Caret = m_Anchor = LetterAt(e);
        Show();
    }

    void IDragBegin.OnDragBegin(PointerEvent e) { }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (!IsTyping) return;
        // Only the caret follows the pointer; the anchor stays where the press put it, and so the
        // range between is marked.
        m_Caret = LetterAt(e);
        Show();
    }

    int LetterAt(PointerEvent e)
    {
        if (Words is not { } words) return m_Value.Length;
        var at = words.Object.ToLocal(new Vector3(e.Position, Object.Position.Z));
        // The text counts letters as drawn, the value counts characters, so this walks forward
        // until enough letters lie before the place. In "a\nb", letter 1 gives place 1, before the
        // break, and letter 2 gives place 3.
        int letter = words.NearestLetter(new(at.X, at.Y)), place = 0;
        while (place < m_Value.Length && LettersBefore(place) < letter) place = Step(place, 1);
        return place;
    }

    /// <summary>Takes the frame's keys.</summary>
    internal void Type(InputDevices input)
    {
        if (!IsInteractable)
        {
            EndTyping();
            return;
        }
        bool shift = input.IsHeldAnyway(EKey.LeftShift) || input.IsHeldAnyway(EKey.RightShift);
        bool control = input.IsHeldAnyway(EKey.LeftControl) || input.IsHeldAnyway(EKey.RightControl) || input.IsHeldAnyway(EKey.LeftCommand);
        if (control) Command(input);
        else if (string.Concat(input.Typed.ToArray().Where(static letter => !char.IsControl(letter))) is { Length: > 0 } typed) Insert(typed);
        if (input.Acts(EKey.Backspace)) Erase(control ? WordEdge(m_Caret, -1) : Step(m_Caret, -1));
        if (input.Acts(EKey.Delete)) Erase(control ? WordEdge(m_Caret, 1) : Step(m_Caret, 1));
        // Without shift, an arrow first drops the marking and goes to its near end instead of
        // moving one letter on.
        if (input.Acts(EKey.LeftArrow)) Go(control ? WordEdge(m_Caret, -1) : !shift && m_Caret != m_Anchor ? Math.Min(m_Caret, m_Anchor) : Step(m_Caret, -1), shift);
        if (input.Acts(EKey.RightArrow)) Go(control ? WordEdge(m_Caret, 1) : !shift && m_Caret != m_Anchor ? Math.Max(m_Caret, m_Anchor) : Step(m_Caret, 1), shift);
        if (input.Acts(EKey.Home) || input.Acts(EKey.UpArrow)) Go(0, shift);
        if (input.Acts(EKey.End) || input.Acts(EKey.DownArrow)) Go(m_Value.Length, shift);
        if (input.Acts(EKey.Escape))
        {
            // Goes through Set and so raises Changed if anything was edited; Submitted stays
            // silent.
            Value = m_Before;
            EndTyping();
        }
        else if (input.Acts(EKey.Return) || input.Acts(EKey.KeypadEnter))
        {
            if (HasLines && !control) Insert("\n");
            else
            {
                Submitted?.Invoke(m_Value);
                EndTyping();
            }
        }
        if (IsTyping) Blink();
    }

    void Command(InputDevices input)
    {
        var ui = UserInterface.Current!;
        string marked = m_Value[Math.Min(m_Caret, m_Anchor)..Math.Max(m_Caret, m_Anchor)];
        if (input.Acts(EKey.A))
        {
            (m_Anchor, m_Caret) = (0, m_Value.Length);
            Show();
        }
        // What is hidden on the screen does not leave it either.
        if ((input.Acts(EKey.C) || input.Acts(EKey.X)) && marked.Length > 0 && Kind != EInput.Password) ui.Clipboard = marked;
        // Inserting nothing removes the marked range. In a read-only field Insert returns at once,
        // so this key only copies there.
        if (input.Acts(EKey.X) && marked.Length > 0 && Kind != EInput.Password) Insert("");
        if (input.Acts(EKey.V)) Insert(HasLines ? ui.Clipboard : ui.Clipboard.ReplaceLineEndings(" "));
    }

    void Insert(string text)
    {
        if (IsReadOnly) return;
        int from = Math.Min(m_Caret, m_Anchor), to = Math.Max(m_Caret, m_Anchor);
        text = string.Concat(text.Where(Allows));
        // The marked characters make room: with at most 10, a value of 8 and 3 of them marked, 10
        // - (8 - 3) = 5 may come in.
        if (MostLetters > 0) text = Cut(text, Math.Max(0, MostLetters - (m_Value.Length - (to - from))));
        // Placed before Set, so that listeners of Changed and the redraw already see the new
        // caret. Show is called again below because Set returns early when the value stays the
        // same.
        m_Caret = m_Anchor = from + text.Length;
        Set(m_Value[..from] + text + m_Value[to..], tell: true);
        Show();
    }

    void Erase(int until)
    {
        // Without a marking, the range up to the given place is marked and then removed. At the
        // ends of the value that range is empty and nothing happens.
        if (m_Caret == m_Anchor) m_Anchor = Math.Clamp(until, 0, m_Value.Length);
        if (m_Caret != m_Anchor) Insert("");
    }

    void Go(int to, bool marks)
    {
        m_Caret = Math.Clamp(to, 0, m_Value.Length);
        if (!marks) m_Anchor = m_Caret;
        Show();
    }

    /// <summary>
    /// Judges single characters of what Insert brings in; values set from code are not filtered.
    /// Both halves of a surrogate pair must pass, or letters outside the basic plane would be torn
    /// apart.
    /// </summary>
    bool Allows(char letter) => Kind switch
    {
        EInput.Number => char.IsAsciiDigit(letter) || letter is '-' or '.',
        EInput.Name => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_' or '\'' || char.IsSurrogate(letter),
        EInput.Email => !char.IsWhiteSpace(letter),
        _ => !char.IsControl(letter) || letter == '\n' && HasLines,
    };

    /// <summary>The next place beside a letter: some, such as an emoji, are several characters.</summary>
    int Step(int from, int way)
    {
        // Walks from the start, since text elements can only be measured forwards. With an emoji
        // at 1 to 3, going back from 3 gives 1 and going on from 1 gives 3. Past the last element
        // it returns the length, or 0 for an empty value.
        int before = 0;
        for (int at = 0; at < m_Value.Length;)
        {
            int next = at + StringInfo.GetNextTextElementLength(m_Value, at);
            if (way < 0 ? next >= from : at >= from) return way < 0 ? at : next;
            before = at = next;
        }
        return before;
    }

    /// <summary>How many letters stand in the picture before a place of the value.</summary>
    int LettersBefore(int place)
    {
        // Counts runes and skips line breaks, so an emoji of two characters counts as one.
        int count = 0;
        foreach (var letter in m_Value.AsSpan(0, place).EnumerateRunes())
            if (letter.Value != '\n') count++;
        return count;
    }

    /// <summary>
    /// Counts characters, not letters, and never leaves half a surrogate pair: "ab" and a
    /// two-character emoji cut to 3 gives "ab".
    /// </summary>
    static string Cut(string text, int most) => text.Length <= most ? text : text[..(most > 0 && char.IsHighSurrogate(text[most - 1]) ? most - 1 : most)];

    /// <summary>
    /// Skips spaces first, then the word behind them, so from the end of "red fox " it goes back to
    /// 4.
    /// </summary>
    int WordEdge(int from, int way)
    {
        int i = from;
        while (i + way >= 0 && i + way <= m_Value.Length && m_Value[way < 0 ? i - 1 : i] == ' ') i += way;
        while (i + way >= 0 && i + way <= m_Value.Length && m_Value[way < 0 ? i - 1 : i] != ' ') i += way;
        return i;
    }

    void Set(string? value, bool tell)
    {
        value ??= "";
        if (MostLetters > 0) value = Cut(value, MostLetters);
        if (value == m_Value) return;
        m_Value = value;
        // A shorter value from code could leave caret and anchor beyond its end, where slicing
        // would throw.
        m_Caret = Math.Min(m_Caret, value.Length);
        m_Anchor = Math.Min(m_Anchor, value.Length);
        Show();
        if (tell) Changed?.Invoke(value);
    }

    Text? Words => Object.Find("Words")?.Get<Text>();

    protected override void OnCreate() => Show();

    protected override void OnDisabled()
    {
        // The base goes first and clears the pressed state; ending the typing then hides the caret
        // and raises Ended.
        base.OnDisabled();
        EndTyping();
    }

    void Show()
    {
        if (!IsCreated) return;
        m_CaretSince = World.Clock.RealTime;
        if (Words is { } words)
        {
            words.IsPlain = true;
            // One dot per counted letter, so places worked out by LettersBefore fit the dots as
            // well.
            words.Value = Kind == EInput.Password ? new string('•', LettersBefore(m_Value.Length)) : m_Value;
            ShowCaret(words);
        }
        Object.Find("Hint")?.SetActive(m_Value.Length == 0);
        Area.MarkDrawing();
    }

    /// <summary>Keeps the caret in sight by shifting a line that is too long.</summary>
    void ShowCaret(Text words)
    {
        // The distance from the first letter to the caret, less the visible width: a caret at 340
        // in an area of 300 shifts the line by 40.
        float over = words.PlaceOf(LettersBefore(m_Caret)).X - words.PlaceOf(0).X - words.Area.Width;
        words.Shift = IsTyping ? MathF.Max(0, over) : 0;
        var place = PlaceOf(words, m_Caret);
        if (Object.Find("Caret") is { } caret)
        {
            caret.SetActive(IsTyping);
            if (caret.Get<Area>() is { } area) (area.AnchorMin, area.AnchorMax, area.AnchoredPosition) = (Vector2.Zero, Vector2.Zero, place);
        }
        if (Object.Find("Marked") is not { } marked) return;
        marked.SetActive(IsTyping && m_Caret != m_Anchor);
        if (!marked.Active || marked.Get<Area>() is not { } mark) return;
        var other = PlaceOf(words, m_Anchor);
        (mark.AnchorMin, mark.AnchorMax) = (Vector2.Zero, Vector2.Zero);
        mark.SizeDelta = mark.SizeDelta with { X = MathF.Abs(other.X - place.X) };
        // Lies midway between both ends, whichever way the marking went: ends at 20 and 80 give a
        // width of 60 around 50.
        mark.AnchoredPosition = new((other.X + place.X) / 2, place.Y);
    }

    /// <summary>From the field's lower left corner.</summary>
    Vector2 PlaceOf(Text words, int place)
    {
        // Goes through the world because the text has an origin of its own. The lower left corner
        // is subtracted to suit the anchors at zero.
        var at = Object.ToLocal(words.Object.ToWorld(new Vector3(words.PlaceOf(LettersBefore(place)), 0)));
        return new Vector2(at.X, at.Y) - Area.Rect.Min;
    }

    void Blink()
    {
        // Lit for the first 0.53 of every 1.06 seconds: off at 0.6, on again at 1.1. Only the
        // opacity changes, as Show decides whether the caret is active.
        bool isOn = (World.Clock.RealTime - m_CaretSince) % (2 * c_Blink) < c_Blink;
        if (Object.Find("Caret")?.Get<Image>() is { } caret) caret.Color = caret.Color.Faded(isOn ? 1 : 0);
    }
}
