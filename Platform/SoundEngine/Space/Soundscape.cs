using System.Numerics;

namespace SoundEngine;

/// <summary>How a sound arrives at its listener.</summary>
internal readonly record struct Hearing(float Left, float Right, bool IsBehindSurface)
{
    internal float Power => Left * Left + Right * Right;
}

/// <summary>The registered objects, who listens to whom, and what lies between them.</summary>
internal sealed class Soundscape
{
    /// <summary>Within this distance a sound moves to the middle, instead of jumping from ear to ear as it passes.</summary>
    private const float HeadRadius = 1;

    internal Dictionary<ulong, SoundObject> Objects { get; } = [];

    internal ulong[] DefaultListeners { get; set; } = [];

    /// <summary>The one listener for whom surfaces count.</summary>
    internal ulong SpatialListener { get; set; } = SoundIds.NoObject;

    internal AcousticGeometry Geometry { get; } = new();

    /// <summary>Of several listeners, the one who hears the sound best decides. Without any, nothing is heard.</summary>
    internal Hearing Hear(SoundObject emitter, SoundDefinition sound)
    {
        Hearing best = default;
        foreach (ulong id in emitter.Listeners ?? DefaultListeners)
        {
            if (!Objects.TryGetValue(id, out SoundObject? listener))
                continue;
            Hearing heard = sound.Range > 0 ? HearFromPlaces(emitter, listener, sound) : new Hearing(Mixer.Centre, Mixer.Centre, false);
            if (emitter.OutputVolumes?.TryGetValue(id, out float volume) == true)
                heard = heard with { Left = heard.Left * volume, Right = heard.Right * volume };
            if (heard.Power > best.Power)
                best = heard;
        }
        return best;
    }

    /// <summary>The nearest place gives the loudness. All give the direction, each by the power that arrives from it.</summary>
    private Hearing HearFromPlaces(SoundObject emitter, SoundObject listener, SoundDefinition sound)
    {
        SoundPose ear = listener.Poses[0];
        Vector3 right = ear.Right, nearest = default;
        float shortest = float.MaxValue, weights = 0, rightShare = 0;
        foreach (SoundPose pose in emitter.Poses)
        {
            Vector3 offset = pose.Position - ear.Position;
            float distance = offset.Length();
            if (distance >= sound.Range)
                continue;
            if (distance < shortest)
                (shortest, nearest) = (distance, pose.Position);
            float reach = MathF.Max(distance, HeadRadius), arriving = Attenuation(distance, sound) / reach;
            float side = Math.Clamp(Vector3.Dot(offset, right) / reach, -1, 1);
            weights += arriving * arriving;
            rightShare += arriving * arriving * (1 + MathF.Sin(side * MathF.PI / 2)) / 2;
        }
        if (weights == 0)
            return default;

        float gain = Attenuation(shortest, sound), share = Math.Clamp(rightShare / weights, 0, 1);
        bool isHidden = listener.Id == SpatialListener && Geometry.Blocks(nearest, ear.Position);
        return new Hearing(gain * MathF.Sqrt(1 - share), gain * MathF.Sqrt(share), isHidden);
    }

    /// <summary>Falls fast at first, as real sound does, and comes to rest at the sound's range.</summary>
    private static float Attenuation(float distance, SoundDefinition sound)
    {
        float left = distance <= sound.Near ? 1 : (sound.Range - distance) / (sound.Range - sound.Near);
        return left * left;
    }
}
