namespace Engine.Particles;

/// <summary>Something that goes on by itself from frame to frame while it is enabled.</summary>
internal interface IEffect
{
    /// <summary>Its place among the running effects; -1 while it has none.</summary>
    int Slot { get; set; }

    void Advance();
}

/// <summary>Runs particle systems and trails once a frame, when all objects have come to their places.</summary>
internal static class Effects
{
    private static readonly List<IEffect> Running = [];

    internal static void Add(IEffect effect)
    {
        effect.Slot = Running.Count;
        Running.Add(effect);
    }

    internal static void Remove(IEffect effect)
    {
        if (effect.Slot < 0)
            return;
        IEffect last = Running[effect.Slot] = Running[^1];
        last.Slot = effect.Slot;
        Running.RemoveAt(Running.Count - 1);
        effect.Slot = -1;
    }

    internal static void Advance()
    {
        using var running = Snapshot<IEffect>.Of(Running); // one that ends may switch objects off
        foreach (IEffect effect in running.Items)
        {
            try
            {
                if (effect.Slot >= 0)
                    effect.Advance();
            }
            catch (Exception error)
            {
                Log.Exception(error, effect as EngineObject);
            }
        }
    }
}
