using System.Numerics;

namespace Engine.UI;

/// <summary>A component that can keep pointers from finding its object and what is below it.</summary>
public interface ICanvasRaycastFilter
{
    /// <summary>False: the point does not hit.</summary>
    bool IsRaycastLocationValid(Vector2 screenPoint, Camera? eventCamera);
}
