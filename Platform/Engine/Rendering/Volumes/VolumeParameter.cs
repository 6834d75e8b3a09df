namespace Engine;

/// <summary>One setting of a <see cref="VolumeComponent"/>: a value, and whether a volume brings it to bear.</summary>
public abstract class VolumeParameter
{
    /// <summary>The value counts where its volume reaches; otherwise it is as if it were not there.</summary>
    public bool IsOverridden { get; set; }

    /// <summary>What parameters of a type hold.</summary>
    internal static Type ValueTypeOf(Type parameter)
    {
        Type level = parameter;
        while (!level.IsGenericType || level.GetGenericTypeDefinition() != typeof(VolumeParameter<>))
            level = level.BaseType!;
        return level.GetGenericArguments()[0];
    }

    /// <summary>Sets the value and lets it count, as content files do.</summary>
    internal abstract void Override(object? value);

    /// <summary>Takes over another's value as it is.</summary>
    internal abstract void CopyValue(VolumeParameter source);

    /// <summary>Moves the value towards another by a share from 0 to 1.</summary>
    internal abstract void BlendTowards(VolumeParameter target, float share);

    /// <summary>Whether the value differs from that of the last call.</summary>
    internal abstract bool NoteChange();
}

/// <summary>A setting of any kind. Without an own rule of blending the later value wins as soon as it counts at all.</summary>
public class VolumeParameter<T> : VolumeParameter
{
    private T _noted;

    public VolumeParameter(T value, bool isOverridden = false)
    {
        Stored = value;
        _noted = value;
        IsOverridden = isOverridden;
    }

    public virtual T Value
    {
        get => Stored;
        set => Stored = value;
    }

    /// <summary>The value without the checks of <see cref="Value"/>; blending writes here.</summary>
    protected T Stored { get; set; }

    /// <summary>Takes the value of a content file, in which other parameters may not have been read yet.</summary>
    protected virtual void Load(T value) => Value = value;

    /// <summary>The value between two others.</summary>
    protected virtual T Blend(T from, T to, float share) => share > 0 ? to : from;

    /// <summary>For values that can change while they stay the same object: whether this one has, since the last call.</summary>
    private protected virtual bool NoteChangeWithin() => false;

    internal sealed override void Override(object? value)
    {
        Load((T)value!);
        IsOverridden = true;
    }

    internal sealed override void CopyValue(VolumeParameter source) => Stored = ((VolumeParameter<T>)source).Stored;

    internal sealed override void BlendTowards(VolumeParameter target, float share) =>
        Stored = Blend(Stored, ((VolumeParameter<T>)target).Stored, share);

    internal sealed override bool NoteChange()
    {
        bool changed = NoteChangeWithin() | !EqualityComparer<T>.Default.Equals(_noted, Stored);
        _noted = Stored;
        return changed;
    }
}
