namespace KivoChess.Engine;

/// <summary>
/// Moves scrolled content along one axis while no finger holds it. Slows it down, returns it softly from beyond its
/// ends, and follows the wheel. The result does not depend on the frame rate.
/// </summary>
internal struct ScrollMotion
{
    private const float SpeedLeftAfterOneSecond = 0.135f;
    private const float SwingBackRate = 13; // per second; after 0.4 s the content has returned
    private const float WheelRate = 16; // per second; after 0.2 s a step is finished

    // Per second; after 0.1 s a new speed has almost completely replaced the old one.
    private const float FingerRate = 25;
    private const float MinSpeed = 4; // units per second; slower motion is invisible
    private const float StretchFactor = 0.55f;

    private float _speed;
    private float _wheelDistance; // distance that the content still has to move for the last steps of the wheel

    /// <summary>Whether the content is so fast that nobody can mean to tap something on it.</summary>
    public readonly bool IsFast => MathF.Abs(_speed) > 60;

    /// <summary>
    /// Updates the speed while a finger moves the content. The speed returns to 0 if the finger rests before it is
    /// lifted.
    /// </summary>
    public void TrackFinger(float moved, float seconds) =>
        _speed += (moved / seconds - _speed) * (1 - MathF.Exp(-FingerRate * seconds));

    public void AddWheelSteps(float distance)
    {
        if (distance == 0)
            return;
        _speed = 0;
        _wheelDistance += distance;
    }

    /// <summary>Returns the position of the content after some seconds.</summary>
    public float Advance(float place, float first, float last, float seconds)
    {
        var end = Math.Clamp(place, first, last);
        if (_wheelDistance != 0)
            return AdvanceWheel(place, first, last, seconds);
        if (place < first || place > last || (place == first && _speed < 0) || (place == last && _speed > 0))
            return AdvanceSwingBack(place, end, seconds);
        if (MathF.Abs(_speed) < MinSpeed)
            _speed = 0;
        if (_speed == 0)
            return place;
        var left = MathF.Pow(SpeedLeftAfterOneSecond, seconds);
        place += _speed * (left - 1) / MathF.Log(SpeedLeftAfterOneSecond);
        _speed *= left;
        // stops at the end for one frame, otherwise a long frame would throw the content far beyond it
        return Math.Clamp(place, first, last);
    }

    private float AdvanceWheel(float place, float first, float last, float seconds)
    {
        var step =
            MathF.Abs(_wheelDistance) < 0.5f ? _wheelDistance : _wheelDistance * (1 - MathF.Exp(-WheelRate * seconds));
        _wheelDistance -= step;
        var next = Math.Clamp(place + step, first, last);
        if (next == first || next == last)
            _wheelDistance = 0;
        return next;
    }

    private float AdvanceSwingBack(float place, float end, float seconds)
    {
        var beyond = place - end;
        var pull = _speed + SwingBackRate * beyond;
        var left = MathF.Exp(-SwingBackRate * seconds);
        var next = (beyond + pull * seconds) * left;
        _speed = (_speed - SwingBackRate * pull * seconds) * left;
        if (MathF.Abs(next) > 0.25f || MathF.Abs(_speed) > MinSpeed)
            return end + next;
        _speed = 0;
        return end;
    }

    /// <summary>
    /// Limits the position of content that a finger pulls beyond its ends. It follows the finger less and less, and
    /// never further than the size of its view.
    /// </summary>
    public static float Stretch(float place, float first, float last, float room)
    {
        var end = Math.Clamp(place, first, last);
        var beyond = MathF.Abs(place - end);
        if (beyond == 0 || room <= 0)
            return end;
        return end + MathF.CopySign(room - room / (beyond * StretchFactor / room + 1), place - end);
    }

    /// <summary>
    /// Reverses <see cref="Stretch"/>: returns the position that the content would have if it exactly followed the
    /// finger.
    /// </summary>
    public static float Unstretch(float place, float first, float last, float room)
    {
        var end = Math.Clamp(place, first, last);
        var beyond = Math.Min(MathF.Abs(place - end), room * 0.9f);
        if (beyond <= 0)
            return place;
        return end + MathF.CopySign((room / (room - beyond) - 1) * room / StretchFactor, place - end);
    }
}
