namespace kelprtc;

/// <summary>Takes events from the library's threads to their subscribers on the main thread.</summary>
internal static class Events
{
    /// <summary>Queues nothing while nobody listens. Who gets the event is decided again when its turn comes.</summary>
    internal static void Queue<TOwner, THandler>(TOwner owner, Func<TOwner, THandler?> subscribers, Action<THandler> raise)
        where THandler : Delegate
    {
        if (subscribers(owner) is not null)
            Loom.QueueOnMainThread(() => Raise(subscribers(owner), raise));
    }

    /// <summary>A subscriber that fails is logged; the others are still called.</summary>
    internal static void Raise<THandler>(THandler? subscribers, Action<THandler> raise) where THandler : Delegate
    {
        foreach (THandler subscriber in Delegate.EnumerateInvocationList(subscribers))
        {
            try
            {
                raise(subscriber);
            }
            catch (Exception error)
            {
                KelpRTCLog.LogException(error);
            }
        }
    }
}
