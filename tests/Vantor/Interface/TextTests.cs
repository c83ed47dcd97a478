/*
 * Checks text from markup to drawn glyphs: which tags are stripped, where lines may break, how
 * runs are ordered and how labels fit their rectangles. Widths are compared with those of other
 * labels or with the rectangle, not with fixed numbers, so the tests do not hang on the exact
 * measures of a font. Glyphs carry in Letter the index of their source character, which the tests
 * use to turn a layout back into readable strings.
 */
using Vantor.Interface;

namespace Vantor.Tests.Interface;

/// <summary>Relies only on lengths of Latin text: the machine may lack fonts for other scripts.</summary>
public sealed class TextTests : ScreenTest
{
    [Theory]
    [InlineData("<b>a<color=#FF000080>b</b>c</color>", "abc")]
    [InlineData("<size=150%>a</size><br><mspace=0.5em>1</mspace></i>", "a\n1")]
    [InlineData("<sprite=\"goods\" name=\"gold\">5<icon=credits>", "\uFFFC5\uFFFC")]
    [InlineData("1 < 2 <wave> <color=nothing> <size=NaN> <b", "1 < 2 <wave> <color=nothing> <size=NaN> <b")]
    public void Known_tags_are_followed_and_all_else_is_shown(string text, string letters) => Assert.Equal(letters, Markup.Strip(text));

    [Fact]
    public void Foreign_text_is_never_markup()
    {
        const string name = "<size=300><lt>Admiral";
        Assert.Equal(name, Markup.Strip($"<b>{Markup.Escape(name)}</b>"));
        // Escaping and Literal are two ways to show foreign text, and both must lay out the same
        // letters.
        Assert.Equal(Screen.Label(Markup.Escape(name)).PreferredWidth, Screen.Label("").With(text => text.Literal = name).PreferredWidth);
    }

    [Fact]
    public void Figures_that_have_not_changed_allocate_nothing_even_in_code_that_is_still_cold()
    {
        var label = Screen.Label("");
        void Show(int rounds, float seconds) => label.Write($"×{rounds:00} in {seconds:0.0}");
        // These calls come before the count, so that what the first uses allocate is not measured.
        Show(3, 1.52f);
        Show(3, 1.5f);

        long before = GC.GetAllocatedBytesForCurrentThread();
        // 1.48 is shown as 1.5, so the figures differ but the text does not. An ordinary
        // interpolated string would allocate here even so.
        Show(3, 1.48f);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Equal("×03 in 1.5", label.Value);

        Show(12, 1.4f);
        Assert.Equal("×12 in 1.4", label.Value);
    }

    [Fact]
    public void Colours_move_no_letter_and_tabular_figures_keep_their_width()
    {
        // The tag stands between V and A, a pair that fonts often kern, so the widths agree only
        // if the letters are still measured as neighbours.
        Assert.Equal(Screen.Label("AVATAR").PreferredWidth, Screen.Label("AV<color=#00000000>ATAR</color>").PreferredWidth);
        Assert.Equal(Screen.Label("111", TextStyle.Figure(20)).PreferredWidth, Screen.Label("808", TextStyle.Figure(20)).PreferredWidth);
    }

    [Theory]
    [InlineData("ab אבג de", "ab גבא de")]
    [InlineData("אב 12.5 גד", "דג 12.5 בא")]
    [InlineData("אב 24 000 גד", "דג 24 000 בא")]
    [InlineData("אב (ab cd) גד.", ".דג )ab cd( בא")]
    public void Runs_of_both_directions_are_in_the_order_of_the_screen(string text, string leftToRight) =>
        Assert.Equal(leftToRight, string.Concat(Screen.Label(text).BreakLines().Glyphs.Select(glyph => text[glyph.Letter])));

    [Theory]
    [InlineData("a well-known 18\u202F420", "a |well-|known |18\u202F420")]
    [InlineData("for 24 000 in 2 days", "for |24 000 |in |2 |days")]
    [InlineData("type --help", "type |--help")]
    [InlineData("发现。敌（四枚）", "发|现。|敌|（四|枚）")]
    [InlineData("シーズンの敵", "シーズン|の|敵")]
    [InlineData("함선이 발각", "함선이 |발각")]
    [InlineData("เรือของคุณ", "เรือ|ของ|คุณ")]
    public void Lines_may_end_only_where_the_script_allows(string text, string marked)
    {
        // allowed[i] means that a new line may start at letter i, so the bar goes before that
        // letter. In "well-known" that is the k, after the hyphen; in "--help" it is the first
        // hyphen only.
        bool[] allowed = LineBreaks.Find(text);
        Assert.Equal(marked, string.Concat(text.Select((letter, index) => allowed[index] ? $"|{letter}" : $"{letter}")));
    }

    [Theory]
    [InlineData(TextOverflow.Wrap, 2)]
    [InlineData(TextOverflow.Ellipsis, 1)]
    [InlineData(TextOverflow.Shrink, 2)]
    public void Nothing_is_wider_than_its_rectangle(TextOverflow overflow, int lines)
    {
        var text = Screen.Label("Donaudampfschifffahrt ahoi", new TextStyle(20)).Sized(110, 44).With(text => text.Overflow = overflow);
        Assert.Equal(lines, text.LineCount);
        // The lower bound of 1 rules out empty lines, which would fit any rectangle.
        Assert.All(text.BreakLines().Lines, line => Assert.InRange(line.Width, 1, 110));
    }

    [Theory]
    [InlineData("Gullwing Mk I", "Gullwing Mk", "Gullwing |Mk I")]
    [InlineData("Gullwing Mk 120", "Gullwing Mk", "Gullwing Mk |120")]
    [InlineData("Gullwing I", "Gullwing", "Gullwing |I")]
    [InlineData("Donaudampfschiff Mk I", "Donaudampfschiff", "Donaudampfschiff |Mk I")]
    [InlineData("for her ice-breaker I", "for her ice-breaker", "for her ice-|breaker I")]
    public void A_last_line_is_not_left_with_a_scrap_if_a_word_can_join_it(string words, string room, string lines)
    {
        // The rectangle is just wide enough for the words in room. Filling the first line would
        // leave "I" alone after "Gullwing Mk", so Mk moves down with it, while "120" is long
        // enough to stand alone.
        var text = Screen.Paragraph(words).Sized(Screen.Label(room).PreferredWidth + 1, 0);
        var broken = text.BreakLines();
        int second = broken.Glyphs[broken.Lines[1].FirstGlyph].Letter;
        Assert.Equal(lines, words.Insert(second, "|"));
        Assert.Equal(2, broken.Lines.Count);
        // In "Gullwing I" the only word that could join the scrap would leave the first line
        // empty, so the scrap stays and is reported.
        Assert.Equal(words == "Gullwing I", broken.HasScrap);
    }

    [Fact]
    public void A_shrunk_text_still_asks_for_its_full_width()
    {
        var text = Screen.Label("Donaudampfschifffahrt", new TextStyle(20)).With(text => text.Overflow = TextOverflow.Shrink);
        // Measured before the text is shrunk and compared after it, so a scale that leaked into
        // PreferredWidth would show.
        float full = text.PreferredWidth;
        Assert.InRange(text.Sized(110, 22).BreakLines().Lines[0].Width, 1, 110);
        Assert.Equal(full, text.PreferredWidth);
    }

    [Fact]
    public void Only_what_players_write_is_broken_where_smaller_letters_would_fit()
    {
        var text = Screen.Paragraph("Himmelwärts", new TextStyle(16)).Sized(80, 0);
        // Word, style and width are the same both times; only setting Literal allows the break
        // inside the word.
        Assert.Equal(1, text.LineCount);
        text.Literal = "Himmelwärts";
        Assert.Equal(2, text.LineCount);
    }

    [Theory]
    [InlineData("")]
    [InlineData("\n\r\n\t")]
    [InlineData("\uD83D\u0301\uDE00\uFFFC\0")]
    [InlineData("<icon=gold><icon=no_such_icon>)]\u200F(")]
    public void Odd_text_is_drawn_without_a_fault(string odd)
    {
        // The odd texts include halves of a surrogate pair split by an accent, an icon that does
        // not exist and no letters at all, for which LetterAt(0) must still return.
        foreach (var overflow in Enum.GetValues<TextOverflow>())
            Screen.Label(odd).Sized(1, 1).With(text => text.Overflow = overflow).LetterAt(0);
        App.Step();
        App.Interface.BuildQuads();
        Assert.Empty(Logged.Errors);
    }

    [Fact]
    public void Every_icon_can_be_read()
    {
        Assert.All(Icons.Names, name => Assert.InRange(Icons.Get(name).Bounds.Width, 1, 30));
        Assert.Empty(Logged.Warnings);
    }
}
