using System.Numerics;
using Engine;
using static Tulk.Impl.ComponentCalls<Engine.CharacterController>;

namespace Tulk.Impl;

/// <summary>Characters that walk. During a move the script may be told of hits, which replaces the store: the answer comes last.</summary>
public static partial class CharacterControllerImpl
{
    public static partial void Bind();

    /// handle character controller -> vector
    private static void CharacterController_GetVelocity(MemoryStore store) => Get(store, static character => character.Velocity);

    /// handle character controller -> bool
    private static void CharacterController_GetIsGrounded(MemoryStore store) => Get(store, static character => character.IsGrounded);

    /// handle character controller -> byte `CollisionFlags`
    private static void CharacterController_GetCollisionFlags(MemoryStore store) => Get(store, static character => (byte)character.CollisionFlags);

    /// handle character controller -> vector
    private static void CharacterController_GetCenter(MemoryStore store) => Get(store, static character => character.Center);

    /// handle character controller -> float
    private static void CharacterController_GetRadius(MemoryStore store) => Get(store, static character => character.Radius);

    /// handle character controller -> float
    private static void CharacterController_GetHeight(MemoryStore store) => Get(store, static character => character.Height);

    /// handle character controller -> float
    private static void CharacterController_GetSlopeLimit(MemoryStore store) => Get(store, static character => character.SlopeLimit);

    /// handle character controller -> float
    private static void CharacterController_GetStepOffset(MemoryStore store) => Get(store, static character => character.StepOffset);

    /// handle character controller -> float
    private static void CharacterController_GetSkinWidth(MemoryStore store) => Get(store, static character => character.SkinWidth);

    /// handle character controller -> float
    private static void CharacterController_GetMinMoveDistance(MemoryStore store) => Get(store, static character => character.MinMoveDistance);

    /// handle character controller -> bool
    private static void CharacterController_GetDetectCollisions(MemoryStore store) => Get(store, static character => character.DetectCollisions);

    /// handle character controller -> bool
    private static void CharacterController_GetEnableOverlapRecover(MemoryStore store) =>
        Get(store, static character => character.EnableOverlapRecover);

    /// handle character controller, vector
    private static void CharacterController_SetCenter(MemoryStore store) =>
        Set<Vector3>(store, static (character, value) => character.Center = value);

    /// handle character controller, float
    private static void CharacterController_SetRadius(MemoryStore store) => Set<float>(store, static (character, value) => character.Radius = value);

    /// handle character controller, float
    private static void CharacterController_SetHeight(MemoryStore store) => Set<float>(store, static (character, value) => character.Height = value);

    /// handle character controller, float
    private static void CharacterController_SetSlopeLimit(MemoryStore store) =>
        Set<float>(store, static (character, value) => character.SlopeLimit = value);

    /// handle character controller, float
    private static void CharacterController_SetStepOffset(MemoryStore store) =>
        Set<float>(store, static (character, value) => character.StepOffset = value);

    /// handle character controller, float
    private static void CharacterController_SetSkinWidth(MemoryStore store) =>
        Set<float>(store, static (character, value) => character.SkinWidth = value);

    /// handle character controller, float
    private static void CharacterController_SetMinMoveDistance(MemoryStore store) =>
        Set<float>(store, static (character, value) => character.MinMoveDistance = value);

    /// handle character controller, bool
    private static void CharacterController_SetDetectCollisions(MemoryStore store) =>
        Set<bool>(store, static (character, value) => character.DetectCollisions = value);

    /// handle character controller, bool
    private static void CharacterController_SetEnableOverlapRecover(MemoryStore store) =>
        Set<bool>(store, static (character, value) => character.EnableOverlapRecover = value);

    /// handle character controller, vector speed -> bool whether it stands on something
    private static void CharacterController_SimpleMove(MemoryStore store)
    {
        var character = store.ReadUnityObject<CharacterController>();
        Vector3 speed = store.Read<Vector3>();
        bool isGrounded = character != null && character.SimpleMove(speed);
        SharedInvokeStack.Return(isGrounded);
    }

    /// handle character controller, vector displacement -> byte `CollisionFlags`
    private static void CharacterController_Move(MemoryStore store)
    {
        var character = store.ReadUnityObject<CharacterController>();
        Vector3 displacement = store.Read<Vector3>();
        CollisionFlags touched = character != null ? character.Move(displacement) : CollisionFlags.None;
        SharedInvokeStack.Return((byte)touched);
    }
}
