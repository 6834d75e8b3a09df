namespace Engine.UI;

public enum ImageType
{
    Simple = 0,

    /// <summary>Corners keep their size, edges and centre stretch.</summary>
    Sliced = 1,

    /// <summary>Edges and centre repeat.</summary>
    Tiled = 2,

    /// <summary>Only a part is shown, by the fill amount.</summary>
    Filled = 3,
}

/// <summary>How a filled image grows. The fill origin counts edges or corners as the method's remarks say.</summary>
public enum FillMethod
{
    /// <summary>Origins: left, right.</summary>
    Horizontal = 0,

    /// <summary>Origins: bottom, top.</summary>
    Vertical = 1,

    /// <summary>Origins: bottom left, top left, top right, bottom right.</summary>
    Radial90 = 2,

    /// <summary>Origins: bottom, left, top, right.</summary>
    Radial180 = 3,

    /// <summary>Origins: bottom, right, top, left.</summary>
    Radial360 = 4,
}
