using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests;

public sealed class RichTextExtTests
{
    private const string Text =
        "ألعابك محفوظة دائمًا. وإن شئت أعدّت اللعبة أيضًا قائمة بنقراتك وبالأخطاء، وهي تساعد على معرفة سبب الخلل.";

    /// <summary>
    /// In drawing order, a line can be wider than in reading order. Its first word would then be in the next line.
    /// </summary>
    [Fact]
    public void A_line_of_an_Arabic_text_fits_in_every_width()
    {
        using var run = TestRun.Start(static _ => { }, options: new() { Language = "ar" });
        var box = new Box("Text");
        var label = box.Add<Label>();
        label.Font = run.World.Assets.Load<FontStyle>("fonts/regular");
        label.Size = 15;
        for (var width = 150f; width < 600; width += 0.5f)
        {
            box.ExtraSize = new Vector2(width, 300);
            label.Text = ArabicSupport.Fix(Text, showTashkeel: false, useHinduNumbers: false);
            label.FixArabicLines(isFixArabic: true);
            Assert.True(label.Lines.Count == label.Text.Count('\n') + 1, $"A line breaks again in the width {width}");
        }
    }
}
