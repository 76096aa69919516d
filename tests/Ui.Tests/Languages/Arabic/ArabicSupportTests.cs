/*
 * Checks ArabicSupport.Fix, which gives Arabic letters their joined forms and puts a text in
 * drawing order, and then the labels that show such texts. In drawing order the word that is read
 * first stands last in its line, so some tests reverse the words of a line to get the reading
 * order back. The tests of single texts compare strings only. Those about fields and line breaks
 * need a run, because they depend on the language or on measured widths.
 */
using System.Text;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class ArabicSupportTests
{
    /// <summary>
    /// The words for chess, hello, peace, the king, now, moves and begin. They contain every form, letters that do not
    /// join, and Lam with Alef.
    /// </summary>
    [Theory]
    [InlineData("شطرنج", "\uFE9E\uFEE7\uFEAE\uFEC4\uFEB7")]
    [InlineData("مرحبا", "\uFE8E\uFE92\uFEA3\uFEAE\uFEE3")]
    [InlineData("سلام", "\uFEE1\uFEFC\uFEB3")]
    [InlineData("الملك", "\uFEDA\uFEE0\uFEE4\uFEDF\uFE8D")]
    [InlineData("الآن", "\uFEE5\uFEF5\uFE8D")]
    [InlineData("نقلات", "\uFE95\uFEFC\uFED8\uFEE7")]
    [InlineData("ابدأ", "\uFE83\uFEAA\uFE91\uFE8D")]
    public void Letters_get_the_form_that_their_neighbours_require(string word, string seen) =>
        Assert.Equal(seen, ArabicSupport.Fix(word));

    /// <summary>
    /// The expected texts are written in drawing order, from left to right, with the plain form of every letter.
    /// </summary>
    [Theory]
    [InlineData("المستوى 12", "12 ىوتسملا")]
    [InlineData("الساعة 3:45", "3:45 ةعاسلا")]
    [InlineData("فوز 50% فقط", "طقف 50% زوف")]
    [InlineData("لعبة Kivo Chess ممتعة", "ةعتمم Kivo Chess ةبعل")]
    [InlineData("حول Level 5 (سهل)", "(لهس) Level 5 لوح")]
    [InlineData("نعم؟\nلا!", "؟معن\n!لا")]
    [InlineData("فاز 3-2.", ".3-2 زاف")]
    [InlineData("مرحبا 😀!", "!😀 ابحرم")]
    [InlineData("في\n/home/kivo", "يف\n/home/kivo")]
    public void Numbers_and_foreign_words_keep_their_direction(string text, string seen) =>
        Assert.Equal(
            seen,
            ArabicSupport.Fix(text, showTashkeel: false, useHinduNumbers: false).Normalize(NormalizationForm.FormKC)
        );

    [Fact]
    public void Vowel_marks_and_eastern_digits_are_optional()
    {
        const string Text = "كُلّ 10";
        // Both options are off here: the two vowel marks are dropped and the digits stay as they
        // are.
        Assert.Equal("10 \uFEDE\uFEDB", ArabicSupport.Fix(Text, showTashkeel: false, useHinduNumbers: false));
        // The defaults also drop the marks, but they replace the digits with eastern ones.
        Assert.Equal("١٠ \uFEDE\uFEDB", ArabicSupport.Fix(Text));
        // Marks are reversed together with their letters: Kaf, Damma, Lam, Shadda is drawn as
        // Shadda, Lam, Damma, Kaf.
        Assert.Equal(
            "10 \u0651\uFEDE\u064F\uFEDB",
            ArabicSupport.Fix(Text, showTashkeel: true, useHinduNumbers: false)
        );
    }

    [Theory]
    [InlineData("من {0} إلى {1}")]
    [InlineData("{0}{1} و {0}")]
    [InlineData("~ {name} ~")]
    public void Placeholders_can_still_be_filled(string text)
    {
        var seen = ArabicSupport.Fix(text);
        // Split gives one part more than there are matches, so equal lengths mean equally many
        // placeholders. In the second text, {0} gives three parts before and after, and {name}
        // gives one.
        foreach (var placeholder in (string[])["{0}", "{1}", "{name}"])
            Assert.Equal(text.Split(placeholder).Length, seen.Split(placeholder).Length);
        // The tildes around the third text must be neither lost nor repeated.
        Assert.Equal(text.Count(character => character == '~'), seen.Count(character => character == '~'));
    }

    /// <summary>In a text that is already reordered, "3 of 10" would become "10 of 3".</summary>
    [Fact]
    public void Values_are_inserted_before_a_text_is_reordered()
    {
        using var run = Gallery.GalleryRun.Start(language: "ar");
        var field = new Box("Level", run.Find<Node>("Gallery")).Add<Label>().Node.Add<LocalizedRichTextField>();
        // Eastern digits would change the value, and the check below looks for "3/10" as it was
        // given.
        field.NeedFixLinesOrder = field.UseHinduIfPossible = false;
        field.KeyProperty = "common_button_dynamic_level";
        field.Values = ["3/10"];
        run.Frames(2);
        // The value ends the sentence, so it comes first in drawing order, with its own digits
        // unchanged.
        Assert.StartsWith("3/10 ", field.Node.Get<Label>()!.Text, StringComparison.Ordinal);
        var texts = LocalizationControllerBase.Instance!;
        // Values for which a text has no placeholder change nothing.
        Assert.Equal(texts.GetValueByKey("common_play"), texts.GetFilled("common_play", 1, 2));
    }

    [Fact]
    public void Long_texts_are_broken_into_lines_from_top_to_bottom()
    {
        using var run = TestRun.Start(static _ => TestRun.SkipWithoutArabicFont());
        const string Text = "تبيّن النقاط الزرقاء إلى أين يمكن للبيدق أن يتحرك\nثم اضغط على زر المتابعة";
        // The words in reading order, with each line turned back separately, because Fix keeps the
        // given line break.
        var words = ArabicSupport.Fix(Text).Split('\n').SelectMany(line => line.Split(' ').Reverse());
        var label = new Box("Label", new Box("Page", run.World.Root)) { ExtraSize = new(130, 200) }.Add<Label>();
        label.Text = ArabicSupport.Fix(Text);

        // The result tells whether the text was changed. It is true here and false below, when the
        // lines are already broken.
        Assert.True(label.FixArabicLines(isFixArabic: true));
        var lines = label.Text.Split('\n');
        Assert.True(lines.Length >= 4);
        // The label must not break the lines once more by itself, so it has just as many lines as
        // the text.
        Assert.Equal(lines.Length, label.Lines.Count);
        // Breaking must neither lose a word nor move one to a wrong place.
        Assert.Equal(words, lines.SelectMany(line => line.Split(' ').Reverse()));
        Assert.True(label.Lines[0].Width > 80);

        Assert.False(label.FixArabicLines(isFixArabic: true));
        Assert.False(label.FixArabicLines(isFixArabic: false, ArabicSupport.Fix(Text)));
    }

    [Fact]
    public void A_text_that_just_fills_its_label_stays_on_one_line()
    {
        using var run = TestRun.Start(static _ => { });
        var label = new Box("Label", new Box("Page", run.World.Root)).Add<Label>();
        string[] texts =
        [
            "ملكك في وضع كش.",
            "انقله إلى مكان آمن.",
            "فز بمباراة على المستوى المتوسط",
            "علامات أكثر أم أقل؟",
            "خذ استراحة قصيرة",
            "إعداد الرقعة",
            "تأكيد كل نقلة",
        ];
        // Five sizes with seven texts give 35 widths, so that small differences in measuring have
        // many chances to show.
        foreach (var size in (float[])[11, 13, 15, 17, 22])
        foreach (var text in texts)
        {
            label.Size = size;
            label.Text = ArabicSupport.Fix(text);
            // The preferred width depends on size and text, so both are set before it is read. The
            // label then has no room to spare.
            label.Box.ExtraSize = new(label.PreferredWidth, 200);
            Assert.False(label.FixArabicLines(isFixArabic: true), $"{text} at {size}");
        }
    }
}
