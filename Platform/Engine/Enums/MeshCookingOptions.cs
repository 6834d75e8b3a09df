namespace Engine;

/// <summary>Only stored: how a mesh collider's mesh would be prepared. Ours is always cleaned and welded.</summary>
[Flags]
public enum MeshCookingOptions
{
    None = 0,
    FastSimulation = 1,
    MeshCleaning = 2,
    WeldVertices = 4,
    FastMidphase = 8,
}
