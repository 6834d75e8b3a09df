/*
 * Registers the calls that read and change a camera's settings and convert points between screen,
 * viewport and world. Add hands each id and a small lambda to the helpers of ObjectCalls, and the
 * lambda works on the camera it is given. No state is kept here.
 */
using System.Numerics;
using Tulk;
using static Engine.ObjectCalls<Engine.Camera>;

namespace Engine;

/// <summary>Cameras by their own instance id, and the ways between their picture and the world.</summary>
internal static class CameraCalls
{
    /// <summary>
    /// Called once, from the static constructor of EngineCalls. Registering an id again would
    /// replace its handler without a warning.
    /// </summary>
    internal static void Add()
    {
        Get(MethodSigCS.Camera_GetNearClipPlane, static c => c.NearClipPlane);
        Get(MethodSigCS.Camera_GetFarClipPlane, static c => c.FarClipPlane);
        Get(MethodSigCS.Camera_GetFieldOfView, static c => c.FieldOfView);
        Get(MethodSigCS.Camera_GetOrthographic, static c => c.Orthographic);
        Get(MethodSigCS.Camera_GetOrthographicSize, static c => c.OrthographicSize);
        Get(MethodSigCS.Camera_GetDepth, static c => c.Depth);
        Get(MethodSigCS.Camera_GetAspect, static c => c.Aspect);
        Get(MethodSigCS.Camera_GetVelocity, static c => c.Velocity);
        Get(MethodSigCS.Camera_GetPixelWidth, static c => c.PixelWidth);
        Get(MethodSigCS.Camera_GetPixelHeight, static c => c.PixelHeight);
        Get(MethodSigCS.Camera_GetClearFlags, static c => c.ClearMode);

        // The value type must be written out for Set, because an untyped lambda parameter gives
        // the compiler nothing to infer it from; Get infers it from the result.
        Set<float>(MethodSigCS.Camera_SetNearClipPlane, static (c, value) => c.NearClipPlane = value);
        Set<float>(MethodSigCS.Camera_SetFarClipPlane, static (c, value) => c.FarClipPlane = value);
        Set<float>(MethodSigCS.Camera_SetFieldOfView, static (c, value) => c.FieldOfView = value);
        Set<bool>(MethodSigCS.Camera_SetOrthographic, static (c, value) => c.Orthographic = value);
        Set<float>(MethodSigCS.Camera_SetOrthographicSize, static (c, value) => c.OrthographicSize = value);
        Set<float>(MethodSigCS.Camera_SetDepth, static (c, value) => c.Depth = value);
        Set<float>(MethodSigCS.Camera_SetAspect, static (c, value) => c.Aspect = value);
        Set<CameraClearMode>(MethodSigCS.Camera_SetClearFlags, static (c, value) => c.ClearMode = value);

        // The first type is the point sent, the second the answer. They must match the script's
        // side in size, as the message names no types: a Vector2 is 8 bytes, a Vector3 12. Points
        // to or from the world have three components here, while the two rays start from a
        // Vector2.
        Ask<Vector2, Vector2>(MethodSigCS.Camera_ScreenToViewportPoint, static (c, point) => c.ScreenToViewportPoint(point));
        Ask<Vector3, Vector3>(MethodSigCS.Camera_ScreenToWorldPoint, static (c, point) => c.ScreenToWorldPoint(point));
        Ask<Vector2, Ray>(MethodSigCS.Camera_ScreenPointToRay, static (c, point) => c.ScreenPointToRay(point));
        Ask<Vector2, Vector2>(MethodSigCS.Camera_ViewportToScreenPoint, static (c, point) => c.ViewportToScreenPoint(point));
        Ask<Vector3, Vector3>(MethodSigCS.Camera_ViewportToWorldPoint, static (c, point) => c.ViewportToWorldPoint(point));
        Ask<Vector2, Ray>(MethodSigCS.Camera_ViewportPointToRay, static (c, point) => c.ViewportPointToRay(point));
        Ask<Vector3, Vector3>(MethodSigCS.Camera_WorldToScreenPoint, static (c, point) => c.WorldToScreenPoint(point));
        Ask<Vector3, Vector3>(MethodSigCS.Camera_WorldToViewportPoint, static (c, point) => c.WorldToViewportPoint(point));
    }
}
