namespace Engine;

/// <summary>Where the flat side of a line or trail looks.</summary>
public enum LineAlignment : byte
{
    View = 0,

    /// <summary>Against the z axis of its object.</summary>
    TransformZ = 1,
}

/// <summary>How a texture is laid along a line or trail.</summary>
public enum LineTextureMode : byte
{
    /// <summary>Once over the whole length.</summary>
    Stretch = 0,

    /// <summary>Once a metre.</summary>
    Tile = 1,

    /// <summary>Once over the whole, with an equal share for each segment.</summary>
    DistributePerSegment = 2,
    RepeatPerSegment = 3,
}
