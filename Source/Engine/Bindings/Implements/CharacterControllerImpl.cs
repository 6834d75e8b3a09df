using System.Numerics;
using Engine;

namespace Tulk.Impl;

/// <summary>Characters that walk. During a move the script may be told of hits, which replaces the store: the answer comes last.</summary>
public static class CharacterControllerImpl
{
    public static void Bind()
    {
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetVelocity, CharacterController_GetVelocity);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetIsGrounded, CharacterController_GetIsGrounded);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetCollisionFlags, CharacterController_GetCollisionFlags);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetCenter, CharacterController_GetCenter);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetRadius, CharacterController_GetRadius);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetHeight, CharacterController_GetHeight);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetSlopeLimit, CharacterController_GetSlopeLimit);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetStepOffset, CharacterController_GetStepOffset);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetSkinWidth, CharacterController_GetSkinWidth);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetMinMoveDistance, CharacterController_GetMinMoveDistance);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetDetectCollisions, CharacterController_GetDetectCollisions);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_GetEnableOverlapRecover, CharacterController_GetEnableOverlapRecover);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetCenter, CharacterController_SetCenter);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetRadius, CharacterController_SetRadius);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetHeight, CharacterController_SetHeight);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetSlopeLimit, CharacterController_SetSlopeLimit);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetStepOffset, CharacterController_SetStepOffset);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetSkinWidth, CharacterController_SetSkinWidth);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetMinMoveDistance, CharacterController_SetMinMoveDistance);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetDetectCollisions, CharacterController_SetDetectCollisions);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SetEnableOverlapRecover, CharacterController_SetEnableOverlapRecover);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_SimpleMove, CharacterController_SimpleMove);
        ManagedInvokeBridge.Bind(MethodSigCS.CharacterController_Move, CharacterController_Move);
    }

    private static void CharacterController_GetVelocity(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.Velocity);

    private static void CharacterController_GetIsGrounded(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.IsGrounded);

    private static void CharacterController_GetCollisionFlags(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => (byte)x.CollisionFlags);

    private static void CharacterController_GetCenter(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.Center);

    private static void CharacterController_GetRadius(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.Radius);

    private static void CharacterController_GetHeight(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.Height);

    private static void CharacterController_GetSlopeLimit(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.SlopeLimit);

    private static void CharacterController_GetStepOffset(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.StepOffset);

    private static void CharacterController_GetSkinWidth(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.SkinWidth);

    private static void CharacterController_GetMinMoveDistance(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.MinMoveDistance);

    private static void CharacterController_GetDetectCollisions(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.DetectCollisions);

    private static void CharacterController_GetEnableOverlapRecover(MemoryStore store) =>
        ComponentCalls.Get(store, static (CharacterController x) => x.EnableOverlapRecover);

    private static void CharacterController_SetCenter(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, Vector3 value) => x.Center = value);

    private static void CharacterController_SetRadius(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, float value) => x.Radius = value);

    private static void CharacterController_SetHeight(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, float value) => x.Height = value);

    private static void CharacterController_SetSlopeLimit(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, float value) => x.SlopeLimit = value);

    private static void CharacterController_SetStepOffset(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, float value) => x.StepOffset = value);

    private static void CharacterController_SetSkinWidth(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, float value) => x.SkinWidth = value);

    private static void CharacterController_SetMinMoveDistance(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, float value) => x.MinMoveDistance = value);

    private static void CharacterController_SetDetectCollisions(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, bool value) => x.DetectCollisions = value);

    private static void CharacterController_SetEnableOverlapRecover(MemoryStore store) =>
        ComponentCalls.Set(store, static (CharacterController x, bool value) => x.EnableOverlapRecover = value);

    private static void CharacterController_SimpleMove(MemoryStore store) =>
        XX;

    private static void CharacterController_Move(MemoryStore store) =>
        XX;
}
