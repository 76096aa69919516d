using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Draws many small particles that fall, tumble and fade: confetti, or copies of a picture. All lengths are in the
/// node's own units.
/// </summary>
[PackSafe]
public sealed class Particles : Visual, IFrameHook
{
    private const float AirResistance = 1.4f; // how much air resistance slows the particles down, per second
    private const float FadePart = 0.25f; // last part of the lifetime, in which a particle fades

    // Distance in units from an avoided box over which particles fade.
    private const float AvoidedBoxFadeDistance = 24;

    private struct Particle
    {
        public Vector2 Position;
        public Vector2 Speed;
        public float StartTime;
        public float Lifetime;
        public float Size;
        public float Angle;
        public float AngularSpeed;
        public float FlipAngle;
        public float FlipSpeed;
        public int CellIndex;
        public Color Color;
    }

    private Particle[] _particles = [];
    private SKPoint[] _corners = [];
    private SKPoint[] _textureCoordinates = [];
    private SKColor[] _colors = [];
    private ushort[] _order = [];
    private SKShader? _shader;
    private Picture? _shaderPicture;
    private Random _random = new(0);
    private float _time;
    private int _startedCount;
    private int _startLimit;

    /// <summary>Picture of each particle, or null for paper strips and discs.</summary>
    [Authored]
    public Picture? Picture { get; set; }

    /// <summary>Number of particles for each <see cref="Play"/>.</summary>
    [Authored]
    public int Count { get; set; } = 80;

    /// <summary>Seconds between the first and the last particle.</summary>
    [Authored]
    public float Duration { get; set; } = 1;

    /// <summary>Maximum lifetime of a particle in seconds. The actual ones are up to a fifth shorter.</summary>
    [Authored]
    public float Lifetime { get; set; } = 3;

    [Authored]
    public float Gravity { get; set; } = 300;

    /// <summary>Size of the area around the node in which the particles start.</summary>
    [Authored]
    public Vector2 Spread { get; set; } = new(375, 0);

    /// <summary>Maximum speed at the start, in a random direction.</summary>
    [Authored]
    public float Burst { get; set; } = 60;

    [Authored]
    public float Size { get; set; } = 8;

    /// <summary>Each particle gets one of these colours, multiplied by <see cref="Visual.Color"/>.</summary>
    [Authored]
    public Color[] Colors { get; set; } = [Color.White];

    /// <summary>Boxes that must stay easy to read. Particles are invisible there.</summary>
    public IReadOnlyList<Box> AvoidedBoxes { get; set; } = [];

    /// <summary>Whether to play each time the component becomes active.</summary>
    [Authored]
    public bool PlaysAtOnce { get; set; } = true;

    /// <summary>Whether a particle is visible or still to come.</summary>
    public bool Playing { get; private set; }

    /// <summary>Starts again and removes all visible particles.</summary>
    public void Play()
    {
        Clear();
        if (Count <= 0)
            return;
        if (_particles.Length != Count)
            Allocate(Math.Min(Count, ushort.MaxValue / 4));
        _random = new(World.Options.Seed ?? World.Random.Next()); // looks different each time, except in tests
        _startLimit = _particles.Length;
        Playing = true;
    }

    /// <summary>Starts no further particles. Those that are visible continue.</summary>
    public void Stop() => _startLimit = _startedCount;

    public void Clear()
    {
        _time = 0;
        _startedCount = 0;
        _startLimit = 0;
        if (!Playing)
            return;
        Playing = false;
        if (On)
            World.Renderer.InvalidateLook(Node);
    }

    protected override void OnActivated()
    {
        if (PlaysAtOnce)
            Play();
    }

    protected override void OnDeactivated() => Clear();

    void IFrameHook.OnFrame()
    {
        if (!Playing)
            return;
        var step = World.Clock.Delta;
        _time += step;
        while (_startedCount < _startLimit && _startedCount * Duration <= _time * _particles.Length)
            _particles[_startedCount++] = CreateParticle();
        var flying = _startedCount < _startLimit;
        for (var i = 0; i < _startedCount; i++)
        {
            ref var particle = ref _particles[i];
            if (_time - particle.StartTime >= particle.Lifetime)
                continue;
            flying = true;
            particle.Speed += new Vector2(MathF.Sin(particle.FlipAngle) * Gravity * 0.2f, -Gravity) * step;
            particle.Speed /= 1 + AirResistance * step;
            particle.Position += particle.Speed * step;
            particle.Angle += particle.AngularSpeed * step;
            particle.FlipAngle += particle.FlipSpeed * step;
        }
        Playing = flying;
        World.Renderer.InvalidateLook(Node);
    }

    private Particle CreateParticle()
    {
        var direction = Between(0, MathF.Tau);
        return new()
        {
            Position = new Vector2(Between(-0.5f, 0.5f), Between(-0.5f, 0.5f)) * Spread,
            Speed = new Vector2(MathF.Cos(direction), MathF.Sin(direction)) * Between(0.3f, 1) * Burst,
            StartTime = _time,
            Lifetime = Lifetime * Between(0.8f, 1),
            Size = Size * Between(0.7f, 1.1f),
            Angle = Between(0, MathF.Tau),
            AngularSpeed = Between(-3, 3),
            FlipAngle = Between(0, MathF.Tau),
            FlipSpeed = Between(3, 9),
            CellIndex = _random.Next(3) == 0 ? 1 : 0,
            Color = Colors.Length > 0 ? Colors[_random.Next(Colors.Length)] : Color.White,
        };

        float Between(float low, float high) => low + (high - low) * _random.NextSingle();
    }

    protected override void Draw(in Pen pen)
    {
        if (!Playing)
            return;
        if (_shader is null || _shaderPicture != Picture)
            CreateShader();
        for (var i = 0; i < _particles.Length; i++)
        {
            ref readonly var particle = ref _particles[i];
            var left = i < _startedCount ? 1 - (_time - particle.StartTime) / particle.Lifetime : 0;
            var corners = _corners.AsSpan(4 * i, 4);
            corners.Clear(); // hides the particle, because one whose corners are all the same is not drawn
            if (left <= 0)
                continue;
            var color = pen.ApplyTint(
                Color
                    * particle.Color
                    * new Color(1, 1, 1, Math.Min(1, left / FadePart) * GetVisibility(particle.Position))
            );
            _colors.AsSpan(4 * i, 4).Fill(color);
            var (sin, cos) = MathF.SinCos(particle.Angle);
            var half = particle.Size / 2;
            var across = new Vector2(cos, sin) * half;
            // A tumbling strip of paper becomes narrower when it is seen from the side.
            var along =
                new Vector2(-sin, cos)
                * (half * (Picture is null ? MathF.Max(0.3f, MathF.Abs(MathF.Cos(particle.FlipAngle))) : 1));
            corners[0] = Point(particle.Position - across + along);
            corners[1] = Point(particle.Position + across + along);
            corners[2] = Point(particle.Position + across - along);
            corners[3] = Point(particle.Position - across - along);
            var cell = Picture is null ? particle.CellIndex * CellSize : 0;
            var coordinates = _textureCoordinates.AsSpan(4 * i, 4);
            coordinates[0] = new(cell, 0);
            coordinates[1] = new(cell + CellSize, 0);
            coordinates[2] = new(cell + CellSize, CellSize);
            coordinates[3] = new(cell, CellSize);
        }
        var paint = pen.Tools.Fill;
        paint.Shader = _shader;
        paint.Color = SKColors.White;
        pen.Canvas.DrawVertices(
            SKVertexMode.Triangles,
            _corners,
            _textureCoordinates,
            _colors,
            SKBlendMode.Modulate,
            _order,
            paint
        );
        paint.Shader = null;

        static SKPoint Point(Vector2 at) => new(at.X, at.Y);
    }

    /// <summary>
    /// Returns the opacity of a particle at a position, which is 0 inside avoided boxes. A label counts only as wide as
    /// its text.
    /// </summary>
    private float GetVisibility(Vector2 place)
    {
        var seen = 1f;
        for (var i = 0; i < AvoidedBoxes.Count; i++)
        {
            if (AvoidedBoxes[i] is not { ActiveInTree: true } box)
                continue;
            var way = Vector2.Abs(box.ToLocal(new(Vector2.Transform(place, Node.ToWorld), 0)) - box.Rect.Center);
            var width = box.Get<Label>() is { } text ? MathF.Min(text.PreferredWidth, box.Size.X) : box.Size.X;
            seen = MathF.Min(seen, MathF.Max(way.X - width / 2, way.Y - box.Size.Y / 2) / AvoidedBoxFadeDistance);
        }
        return MathF.Max(seen, 0);
    }

    private const int CellSize = 32;

    private void Allocate(int count)
    {
        _particles = new Particle[count];
        _corners = new SKPoint[4 * count];
        _textureCoordinates = new SKPoint[4 * count];
        _colors = new SKColor[4 * count];
        _order = new ushort[6 * count];
        for (var i = 0; i < count; i++)
        for (var j = 0; j < 6; j++)
            _order[6 * i + j] = (ushort)(4 * i + (j < 3 ? j : (j - 1) % 4)); // two triangles: 0 1 2 and 2 3 0
    }

    /// <summary>
    /// Draws the shapes of the particles side by side into one image. Free space around each shape keeps rotated
    /// particles smooth.
    /// </summary>
    private void CreateShader()
    {
        using var surface = SKSurface.Create(
            new SKImageInfo(2 * CellSize, CellSize, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        if (Picture.IsAlive())
        {
            using var image = Picture.Rasterise(CellSize - 2, CellSize - 2);
            surface.Canvas.DrawImage(image, 1, 1, new SKSamplingOptions(SKFilterMode.Nearest));
        }
        else
        {
            surface.Canvas.DrawRoundRect(1, 7, CellSize - 2, CellSize - 14, 3, 3, paint);
            surface.Canvas.DrawCircle(CellSize * 1.5f, CellSize / 2f, CellSize * 0.36f, paint);
        }
        using var looks = surface.Snapshot();
        _shader?.Dispose();
        _shader = looks.ToShader(
            SKShaderTileMode.Clamp,
            SKShaderTileMode.Clamp,
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear)
        );
        _shaderPicture = Picture;
    }

    protected override void OnDestroyed()
    {
        _shader?.Dispose();
        _shader = null;
    }
}
