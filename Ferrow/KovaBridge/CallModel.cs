namespace Ferrow;

/// <summary>A call packet before it takes its form: JSON text with text parameters, or a native dictionary.</summary>
public readonly struct CallModel<T>
{
    public int unity_sdk_ver { get; init; }

    public long msg_id { get; init; }

    public int source { get; init; }

    public int type { get; init; }

    public string? target { get; init; }

    /// <summary>0: nobody waits for a reply.</summary>
    public long callback_id { get; init; }

    public T? param { get; init; }
}

/// <summary>What a transport needs to know of a call.</summary>
public readonly struct CallOptions<T>
{
    public int type { get; init; }

    public string target { get; init; }

    public T? param { get; init; }

    public long callbackId { get; init; }
}
