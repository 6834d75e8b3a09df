using System.Numerics;

namespace Engine;

/// <summary>
/// Where particles are born and where they head. Switched off, or without its mesh or sprite, the shape is a point that
/// sends them along z.
/// </summary>
[Serializable]
public sealed class ShapeModule
{
    public bool Enabled = true;
    public ParticleShapeType ShapeType = ParticleShapeType.Cone;

    /// <summary>The shape's place in its object, or in the renderer's that it is taken from. Rotation is in degrees.</summary>
    public Vector3 Position;
    public Vector3 Rotation;
    public Vector3 Scale = Vector3.One;

    /// <summary>From 0 to 1: how far the heading gives way to a random one.</summary>
    public float RandomDirectionAmount;

    /// <summary>The same for the heading away from the shape's middle.</summary>
    public float SphericalDirectionAmount;

    /// <summary>Up to how many metres a birth lies beside the shape.</summary>
    public float RandomPositionAmount;

    /// <summary>Particles stand across their first heading instead of facing the camera.</summary>
    public bool AlignToDirection;
    public float Radius = 1;

    /// <summary>The share of the radius that emits, from outside: 0 is the surface alone.</summary>
    public float RadiusThickness = 1;

    /// <summary>The same for each axis of a box.</summary>
    public Vector3 BoxThickness = Vector3.One;

    /// <summary>Degrees between a cone's axis and its side.</summary>
    public float Angle = 25;
    public float Length = 5;

    /// <summary>Of the ring's tube.</summary>
    public float DonutRadius = 0.2f;

    /// <summary>The degrees of a round shape that emit, from x towards y.</summary>
    public float Arc = 360;
    public ParticleSweepMode ArcMode;

    /// <summary>Births lie on steps of this share of the arc; 0 for anywhere.</summary>
    public float ArcSpread;

    /// <summary>Whole arcs a second.</summary>
    public ParticleCurve ArcSpeed = 1;

    /// <summary>These three do for an edge what those of the arc do for round shapes.</summary>
    public ParticleSweepMode RadiusMode;
    public float RadiusSpread;
    public ParticleCurve RadiusSpeed = 1;

    /// <summary>And these for meshes and sprites, in the order of their vertices or triangles.</summary>
    public ParticleSweepMode MeshSpawnMode;
    public float MeshSpawnSpread;
    public ParticleCurve MeshSpawnSpeed = 1;

    public ParticleMeshShapeType MeshShapeType;
    public Mesh? Mesh;
    public MeshRenderer? MeshRenderer;
    public SkinnedMeshRenderer? SkinnedMeshRenderer;
    public Sprite? Sprite;
    public SpriteRenderer? SpriteRenderer;

    /// <summary>Only the part of the mesh with the index below emits.</summary>
    public bool UseMeshMaterialIndex;
    public int MeshMaterialIndex;

    /// <summary>The colours of the vertices tint the particles.</summary>
    public bool UseMeshColors = true;

    /// <summary>How far above the surface particles are born.</summary>
    public float NormalOffset;

    /// <summary>Only stored, as are all settings below.</summary>
    public Texture2D? Texture;
    public ParticleTextureChannel TextureClipChannel = ParticleTextureChannel.Alpha;
    public float TextureClipThreshold;
    public bool TextureColorAffectsParticles = true;
    public bool TextureAlphaAffectsParticles = true;
    public bool TextureBilinearFiltering;
    public int TextureUVChannel;
}
