using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.ParticleSystem>;

namespace Tulk.Impl;

/// <summary>Where particles are born. A reference is cleared by any handle that names nothing of its kind.</summary>
public static partial class ParticleSystemImpl
{
    /// handle particle system -> bool
    private static void ParticleSystem_ShapeModule_GetEnabled(MemoryStore store) =>
        Get(store, static system => system.Shape.Enabled);

    /// handle particle system -> byte `ParticleShapeType`
    private static void ParticleSystem_ShapeModule_GetShapeType(MemoryStore store) =>
        Get(store, static system => (byte)system.Shape.ShapeType);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetRandomDirectionAmount(MemoryStore store) =>
        Get(store, static system => system.Shape.RandomDirectionAmount);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetSphericalDirectionAmount(MemoryStore store) =>
        Get(store, static system => system.Shape.SphericalDirectionAmount);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetRandomPositionAmount(MemoryStore store) =>
        Get(store, static system => system.Shape.RandomPositionAmount);

    /// handle particle system -> bool
    private static void ParticleSystem_ShapeModule_GetAlignToDirection(MemoryStore store) =>
        Get(store, static system => system.Shape.AlignToDirection);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetRadius(MemoryStore store) =>
        Get(store, static system => system.Shape.Radius);

    /// handle particle system -> byte `ParticleSweepMode`
    private static void ParticleSystem_ShapeModule_GetRadiusMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Shape.RadiusMode);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetRadiusSpread(MemoryStore store) =>
        Get(store, static system => system.Shape.RadiusSpread);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_ShapeModule_GetRadiusSpeed(MemoryStore store) => GetCurve(store, static system => system.Shape.RadiusSpeed);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetRadiusSpeedMultiplier(MemoryStore store) =>
        Get(store, static system => system.Shape.RadiusSpeed.Multiplier);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetRadiusThickness(MemoryStore store) =>
        Get(store, static system => system.Shape.RadiusThickness);

    /// handle particle system -> float degrees
    private static void ParticleSystem_ShapeModule_GetAngle(MemoryStore store) =>
        Get(store, static system => system.Shape.Angle);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetLength(MemoryStore store) =>
        Get(store, static system => system.Shape.Length);

    /// handle particle system -> vector
    private static void ParticleSystem_ShapeModule_GetBoxThickness(MemoryStore store) =>
        Get(store, static system => system.Shape.BoxThickness);

    /// handle particle system -> byte `ParticleMeshShapeType`
    [Serves(MethodSigCS.ParticleSystem_ShapeModule_GetMeshShapeType)]
    private static void ParticleSystem_ShapeModule_GetGetMeshShapeType(MemoryStore store) =>
        Get(store, static system => (byte)system.Shape.MeshShapeType);

    /// handle particle system -> twin of the mesh, or 0
    private static void ParticleSystem_ShapeModule_GetMesh(MemoryStore store) =>
        Get(store, static system => system.Shape.Mesh.ToNativePointer());

    /// handle particle system -> twin of the mesh renderer, or 0
    private static void ParticleSystem_ShapeModule_GetMeshRenderer(MemoryStore store) =>
        Get(store, static system => system.Shape.MeshRenderer.ToNativePointer());

    /// handle particle system -> twin of the skinned mesh renderer, or 0
    private static void ParticleSystem_ShapeModule_GetSkinnedMeshRenderer(MemoryStore store) =>
        Get(store, static system => system.Shape.SkinnedMeshRenderer.ToNativePointer());

    /// handle particle system -> twin of the sprite, or 0
    private static void ParticleSystem_ShapeModule_GetSprite(MemoryStore store) =>
        Get(store, static system => system.Shape.Sprite.ToNativePointer());

    /// handle particle system -> twin of the sprite renderer, or 0
    private static void ParticleSystem_ShapeModule_GetSpriteRenderer(MemoryStore store) =>
        Get(store, static system => system.Shape.SpriteRenderer.ToNativePointer());

    /// handle particle system -> bool
    private static void ParticleSystem_ShapeModule_GetUseMeshMaterialIndex(MemoryStore store) =>
        Get(store, static system => system.Shape.UseMeshMaterialIndex);

    /// handle particle system -> int
    private static void ParticleSystem_ShapeModule_GetMeshMaterialIndex(MemoryStore store) =>
        Get(store, static system => system.Shape.MeshMaterialIndex);

    /// handle particle system -> bool
    private static void ParticleSystem_ShapeModule_GetUseMeshColors(MemoryStore store) =>
        Get(store, static system => system.Shape.UseMeshColors);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetNormalOffset(MemoryStore store) =>
        Get(store, static system => system.Shape.NormalOffset);

    /// handle particle system -> byte `ParticleSweepMode`
    private static void ParticleSystem_ShapeModule_GetMeshSpawnMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Shape.MeshSpawnMode);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetMeshSpawnSpread(MemoryStore store) =>
        Get(store, static system => system.Shape.MeshSpawnSpread);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_ShapeModule_GetMeshSpawnSpeed(MemoryStore store) =>
        GetCurve(store, static system => system.Shape.MeshSpawnSpeed);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetMeshSpawnSpeedMultiplier(MemoryStore store) =>
        Get(store, static system => system.Shape.MeshSpawnSpeed.Multiplier);

    /// handle particle system -> float degrees
    private static void ParticleSystem_ShapeModule_GetArc(MemoryStore store) =>
        Get(store, static system => system.Shape.Arc);

    /// handle particle system -> byte `ParticleSweepMode`
    private static void ParticleSystem_ShapeModule_GetArcMode(MemoryStore store) =>
        Get(store, static system => (byte)system.Shape.ArcMode);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetArcSpread(MemoryStore store) =>
        Get(store, static system => system.Shape.ArcSpread);

    /// handle particle system -> `MinMaxCurve`
    private static void ParticleSystem_ShapeModule_GetArcSpeed(MemoryStore store) => GetCurve(store, static system => system.Shape.ArcSpeed);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetArcSpeedMultiplier(MemoryStore store) =>
        Get(store, static system => system.Shape.ArcSpeed.Multiplier);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetDonutRadius(MemoryStore store) =>
        Get(store, static system => system.Shape.DonutRadius);

    /// handle particle system -> vector
    private static void ParticleSystem_ShapeModule_GetPosition(MemoryStore store) =>
        Get(store, static system => system.Shape.Position);

    /// handle particle system -> vector degrees
    private static void ParticleSystem_ShapeModule_GetRotation(MemoryStore store) =>
        Get(store, static system => system.Shape.Rotation);

    /// handle particle system -> vector
    private static void ParticleSystem_ShapeModule_GetScale(MemoryStore store) =>
        Get(store, static system => system.Shape.Scale, Vector3.One);

    /// handle particle system -> twin of the 2D texture, or 0
    private static void ParticleSystem_ShapeModule_GetTexture(MemoryStore store) =>
        Get(store, static system => system.Shape.Texture.ToNativePointer());

    /// handle particle system -> byte `ParticleTextureChannel`
    private static void ParticleSystem_ShapeModule_GetTextureClipChannel(MemoryStore store) =>
        Get(store, static system => (byte)system.Shape.TextureClipChannel);

    /// handle particle system -> float
    private static void ParticleSystem_ShapeModule_GetTextureClipThreshold(MemoryStore store) =>
        Get(store, static system => system.Shape.TextureClipThreshold);

    /// handle particle system -> bool
    private static void ParticleSystem_ShapeModule_GetTextureColorAffectsParticles(MemoryStore store) =>
        Get(store, static system => system.Shape.TextureColorAffectsParticles);

    /// handle particle system -> bool
    private static void ParticleSystem_ShapeModule_GetTextureAlphaAffectsParticles(MemoryStore store) =>
        Get(store, static system => system.Shape.TextureAlphaAffectsParticles);

    /// handle particle system -> bool
    private static void ParticleSystem_ShapeModule_GetTextureBilinearFiltering(MemoryStore store) =>
        Get(store, static system => system.Shape.TextureBilinearFiltering);

    /// handle particle system -> int
    private static void ParticleSystem_ShapeModule_GetTextureUVChannel(MemoryStore store) =>
        Get(store, static system => system.Shape.TextureUVChannel);

    /// handle particle system, bool
    private static void ParticleSystem_ShapeModule_SetEnabled(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Shape.Enabled = value);

    /// handle particle system, byte `ParticleShapeType`
    private static void ParticleSystem_ShapeModule_SetShapeType(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Shape.ShapeType = (ParticleShapeType)value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetRandomDirectionAmount(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.RandomDirectionAmount = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetSphericalDirectionAmount(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.SphericalDirectionAmount = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetRandomPositionAmount(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.RandomPositionAmount = value);

    /// handle particle system, bool
    private static void ParticleSystem_ShapeModule_SetAlignToDirection(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Shape.AlignToDirection = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetRadius(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.Radius = value);

    /// handle particle system, byte `ParticleSweepMode`
    private static void ParticleSystem_ShapeModule_SetRadiusMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Shape.RadiusMode = (ParticleSweepMode)value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetRadiusSpread(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.RadiusSpread = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_ShapeModule_SetRadiusSpeed(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Shape.RadiusSpeed = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetRadiusSpeedMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.RadiusSpeed.Multiplier = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetRadiusThickness(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.RadiusThickness = value);

    /// handle particle system, float degrees
    private static void ParticleSystem_ShapeModule_SetAngle(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.Angle = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetLength(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.Length = value);

    /// handle particle system, vector
    private static void ParticleSystem_ShapeModule_SetBoxThickness(MemoryStore store) =>
        Set(store, static (ParticleSystem system, Vector3 value) => system.Shape.BoxThickness = value);

    /// handle particle system, byte `ParticleMeshShapeType`
    [Serves(MethodSigCS.ParticleSystem_ShapeModule_SetMeshShapeType)]
    private static void ParticleSystem_ShapeModule_SetGetMeshShapeType(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Shape.MeshShapeType = (ParticleMeshShapeType)value);

    /// handle particle system, handle mesh or 0
    private static void ParticleSystem_ShapeModule_SetMesh(MemoryStore store) =>
        SetObject<Mesh>(store, static (system, value) => system.Shape.Mesh = value);

    /// handle particle system, handle mesh renderer or 0
    private static void ParticleSystem_ShapeModule_SetMeshRenderer(MemoryStore store) =>
        SetObject<MeshRenderer>(store, static (system, value) => system.Shape.MeshRenderer = value);

    /// handle particle system, handle skinned mesh renderer or 0
    private static void ParticleSystem_ShapeModule_SetSkinnedMeshRenderer(MemoryStore store) =>
        SetObject<SkinnedMeshRenderer>(store, static (system, value) => system.Shape.SkinnedMeshRenderer = value);

    /// handle particle system, handle sprite or 0
    private static void ParticleSystem_ShapeModule_SetSprite(MemoryStore store) =>
        SetObject<Sprite>(store, static (system, value) => system.Shape.Sprite = value);

    /// handle particle system, handle sprite renderer or 0
    private static void ParticleSystem_ShapeModule_SetSpriteRenderer(MemoryStore store) =>
        SetObject<SpriteRenderer>(store, static (system, value) => system.Shape.SpriteRenderer = value);

    /// handle particle system, bool
    private static void ParticleSystem_ShapeModule_SetUseMeshMaterialIndex(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Shape.UseMeshMaterialIndex = value);

    /// handle particle system, int
    private static void ParticleSystem_ShapeModule_SetMeshMaterialIndex(MemoryStore store) =>
        Set(store, static (ParticleSystem system, int value) => system.Shape.MeshMaterialIndex = value);

    /// handle particle system, bool
    private static void ParticleSystem_ShapeModule_SetUseMeshColors(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Shape.UseMeshColors = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetNormalOffset(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.NormalOffset = value);

    /// handle particle system, byte `ParticleSweepMode`
    private static void ParticleSystem_ShapeModule_SetMeshSpawnMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Shape.MeshSpawnMode = (ParticleSweepMode)value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetMeshSpawnSpread(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.MeshSpawnSpread = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_ShapeModule_SetMeshSpawnSpeed(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Shape.MeshSpawnSpeed = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetMeshSpawnSpeedMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.MeshSpawnSpeed.Multiplier = value);

    /// handle particle system, float degrees
    private static void ParticleSystem_ShapeModule_SetArc(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.Arc = value);

    /// handle particle system, byte `ParticleSweepMode`
    private static void ParticleSystem_ShapeModule_SetArcMode(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Shape.ArcMode = (ParticleSweepMode)value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetArcSpread(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.ArcSpread = value);

    /// handle particle system, `MinMaxCurve`
    private static void ParticleSystem_ShapeModule_SetArcSpeed(MemoryStore store) =>
        SetCurve(store, static (system, value) => system.Shape.ArcSpeed = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetArcSpeedMultiplier(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.ArcSpeed.Multiplier = value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetDonutRadius(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.DonutRadius = value);

    /// handle particle system, vector
    private static void ParticleSystem_ShapeModule_SetPosition(MemoryStore store) =>
        Set(store, static (ParticleSystem system, Vector3 value) => system.Shape.Position = value);

    /// handle particle system, vector degrees
    private static void ParticleSystem_ShapeModule_SetRotation(MemoryStore store) =>
        Set(store, static (ParticleSystem system, Vector3 value) => system.Shape.Rotation = value);

    /// handle particle system, vector
    private static void ParticleSystem_ShapeModule_SetScale(MemoryStore store) =>
        Set(store, static (ParticleSystem system, Vector3 value) => system.Shape.Scale = value);

    /// handle particle system, handle 2D texture or 0
    private static void ParticleSystem_ShapeModule_SetTexture(MemoryStore store) =>
        SetObject<Texture2D>(store, static (system, value) => system.Shape.Texture = value);

    /// handle particle system, byte `ParticleTextureChannel`
    private static void ParticleSystem_ShapeModule_SetTextureClipChannel(MemoryStore store) =>
        Set(store, static (ParticleSystem system, byte value) => system.Shape.TextureClipChannel = (ParticleTextureChannel)value);

    /// handle particle system, float
    private static void ParticleSystem_ShapeModule_SetTextureClipThreshold(MemoryStore store) =>
        Set(store, static (ParticleSystem system, float value) => system.Shape.TextureClipThreshold = value);

    /// handle particle system, bool
    private static void ParticleSystem_ShapeModule_SetTextureColorAffectsParticles(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Shape.TextureColorAffectsParticles = value);

    /// handle particle system, bool
    private static void ParticleSystem_ShapeModule_SetTextureAlphaAffectsParticles(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Shape.TextureAlphaAffectsParticles = value);

    /// handle particle system, bool
    private static void ParticleSystem_ShapeModule_SetTextureBilinearFiltering(MemoryStore store) =>
        Set(store, static (ParticleSystem system, bool value) => system.Shape.TextureBilinearFiltering = value);

    /// handle particle system, int
    private static void ParticleSystem_ShapeModule_SetTextureUVChannel(MemoryStore store) =>
        Set(store, static (ParticleSystem system, int value) => system.Shape.TextureUVChannel = value);
}
