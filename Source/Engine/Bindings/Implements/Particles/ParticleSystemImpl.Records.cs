/*
 * Converts particle curves, colours and bursts between engine values and the field sequence a
 * MemoryStore carries. Each record keeps the engine value in _source; the curve and gradient
 * records also keep wrapper objects, whose tokens are what Write sends. An implicit conversion
 * from an engine value builds the wrappers, Read rebuilds both sides from the store, and the
 * conversion back returns _source alone. Write and Read carry no tags or lengths of their own, so
 * their field order and types must change together.
 */
using Engine;

namespace Tulk.Impl;

/// <summary>
/// The composite values of particle systems on the wire. The script names curves and gradients by handle and is answered
/// with twins. Making a record from an engine value calls the script for these: it comes before the answer is begun.
/// </summary>
public static partial class ParticleSystemImpl
{
    public struct MinMaxCurve : IStreamWR
    {
        /// <summary>
        /// Holds the engine curves, while the two wrappers below hold their script-side
        /// counterparts. _Setup and Read fill both sides together, so a record can be written after
        /// either one.
        /// </summary>
        private ParticleCurve _source;
        private AnimationCurve? _curve_min;
        private AnimationCurve? _curve_max;

        public static implicit operator MinMaxCurve(ParticleCurve value)
        {
            MinMaxCurve record = default;
            record._Setup(value);
            return record;
        }

        public static implicit operator ParticleCurve(MinMaxCurve record) => record._source;

        public readonly void Write(MemoryStore store)
        {
            store.Write((byte)_source.Mode);
            store.Write(_source.CurveMultiplier);
            // The handles sit between the multiplier and the constants, and both are written
            // whatever the mode. With no minimum curve and a maximum curve set, this sends 0 and
            // then the maximum's token.
            store.Write(TwinOf(_curve_min));
            store.Write(TwinOf(_curve_max));
            store.Write(_source.ConstantMin);
            store.Write(_source.ConstantMax);
        }

        public void Read(MemoryStore store)
        {
            // Resets the whole struct first, so no wrapper or curve from an earlier use of the
            // record survives.
            _Clear();
            _source.Mode = (ParticleCurveMode)store.Read<byte>();
            _source.CurveMultiplier = store.Read<float>();
            _curve_min = store.ReadManagedObject<AnimationCurve>();
            _curve_max = store.ReadManagedObject<AnimationCurve>();
            // A handle that resolves to no wrapper leaves the engine curve null.
            _source.CurveMin = _curve_min != null ? _curve_min.curve : null;
            _source.CurveMax = _curve_max != null ? _curve_max.curve : null;
            _source.ConstantMin = store.Read<float>();
            _source.ConstantMax = store.Read<float>();
        }

        private void _Clear() => this = default;

        private void _Setup(ParticleCurve value)
        {
            _source = value;
            // An absent curve gets no wrapper, which TwinOf later turns into 0.
            _curve_min = value.CurveMin is null ? null : new AnimationCurve(value.CurveMin);
            _curve_max = value.CurveMax is null ? null : new AnimationCurve(value.CurveMax);
        }
    }

    public struct MinMaxGradient : IStreamWR
    {
        private ParticleColor _source;
        private Gradient? _gradient_min;
        private Gradient? _gradient_max;

        public static implicit operator MinMaxGradient(ParticleColor value)
        {
            MinMaxGradient record = default;
            record._Setup(value);
            return record;
        }

        public static implicit operator ParticleColor(MinMaxGradient record) => record._source;

        public readonly void Write(MemoryStore store)
        {
            store.Write((byte)_source.Mode);
            // Unlike the curve record, the handles follow the mode directly, as there is no
            // multiplier.
            store.Write(TwinOf(_gradient_min));
            store.Write(TwinOf(_gradient_max));
            store.Write(_source.ColorMin);
            store.Write(_source.ColorMax);
        }

        public void Read(MemoryStore store)
        {
            _Clear();
            _source.Mode = (ParticleColorMode)store.Read<byte>();
            _gradient_min = store.ReadManagedObject<Gradient>();
            _gradient_max = store.ReadManagedObject<Gradient>();
            // Unwraps to the engine gradient, since the conversion to ParticleColor returns
            // _source without looking at the wrappers.
            _source.GradientMin = _gradient_min != null ? _gradient_min.implement : null;
            _source.GradientMax = _gradient_max != null ? _gradient_max.implement : null;
            _source.ColorMin = store.Read<Color>();
            _source.ColorMax = store.Read<Color>();
        }

        private void _Clear() => this = default;

        private void _Setup(ParticleColor value)
        {
            _source = value;
            _gradient_min = value.GradientMin is null ? null : new Gradient(value.GradientMin);
            _gradient_max = value.GradientMax is null ? null : new Gradient(value.GradientMax);
        }
    }

    public struct Burst : IStreamWR
    {
        private ParticleBurst _source;

        /// <summary>
        /// Copies the engine value only; wrappers for the count arise when _source.Count is
        /// converted to MinMaxCurve.
        /// </summary>
        public static implicit operator Burst(ParticleBurst value) => new() { _source = value };

        public static implicit operator ParticleBurst(Burst record) => record._source;

        /// <summary>Makes the twins of the count's curves on the way: not for the store that calls go through.</summary>
        public readonly void Write(MemoryStore store) => Write(store, _source.Count);

        /// <summary>With the record of its count, which was made before the answer was begun.</summary>
        public readonly void Write(MemoryStore store, MinMaxCurve count)
        {
            store.Write(_source.Time);
            // Writes the record passed in, not _source.Count, so no wrapper is created between the
            // fields.
            count.Write(store);
            store.Write(_source.CycleCount);
            store.Write(_source.RepeatInterval);
            store.Write(_source.Probability);
        }

        public void Read(MemoryStore store)
        {
            _source.Time = store.Read<float>();
            // The count is a nested curve record in the same position as in Write, and is
            // converted back to the engine curve on assignment.
            _source.Count = ReadRecord<MinMaxCurve>(store);
            _source.CycleCount = store.Read<int>();
            _source.RepeatInterval = store.Read<float>();
            _source.Probability = store.Read<float>();
        }
    }

    /// <summary>
    /// Gives null the handle 0, so an absent curve or gradient still takes up its place in the
    /// sequence.
    /// </summary>
    private static LongPtr TwinOf(BindingObject? wrapper) => wrapper != null ? wrapper.native_token : 0;
}
