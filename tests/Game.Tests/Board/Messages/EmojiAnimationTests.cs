using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class EmojiAnimationTests
{
    /// <summary>
    /// Takes a picture with one row for each emoji and one column for each moment: before, three times during and after
    /// the animation.
    /// </summary>
    [Fact]
    public void Every_face_plays_its_animation()
    {
        string[] faces = ["hat", "thumb", "wow", "wink", "glasses", "stars", "oh"];
        double[] ages = [0, 0.45, 0.75, 1.1, 2.2];
        using var run = TestRun.Start(static _ => { }, DeviceProfile.PhoneShort);
        run.World.Camera.Background = Color.Parse("#F3F6FA");
        var sheet = new Box("Sheet");
        sheet.Add<Canvas>();

        for (var column = ages.Length - 1; column >= 0; column--)
        {
            for (var row = 0; row < faces.Length; row++)
            {
                var face = run.World.Assets.Load<EmojiAnimation>($"board/faces/{faces[row]}").Copy(sheet);
                face.Box.Offset = new Vector2((column - 2) * 72, (3 - row) * 90 - 8);
                face.Node.Scale = new(0.5f);
                if (column > 0)
                    face.Play();
            }
            run.Seconds(column > 0 ? ages[column] - ages[column - 1] : 0);
        }
        run.ComparePicture("faces");
    }
}
