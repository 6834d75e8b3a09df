namespace Drovan.Rendering;

/// <summary>How the frame graph treats a pass.</summary>
[Flags]
public enum FGPassFlag : uint
{
    None = 0,

    /// <summary>Runs also when nobody reads its results.</summary>
    NeverCull = 1,

    /// <summary>Kept like <see cref="NeverCull"/>, since its feature decides.</summary>
    FeatureControl = 2,

    /// <summary>What was recorded so far is submitted right after the pass.</summary>
    EarlySubmit = 4,

    /// <summary>Runs on the compute queue, fenced against the passes that share its resources.</summary>
    AsyncCompute = 8,
}

/// <summary>Where a frame graph is in its frame.</summary>
public enum FrameGraphState
{
    None = 0,
    Setup = 1,
    Compile = 2,
    PreExecute = 3,
    Execute = 4,
    Clear = 5,
}
