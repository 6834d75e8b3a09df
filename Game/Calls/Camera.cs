/*
 * Gives typed access to an engine camera through its instance id; no setting is stored here, so
 * each read and each write is a call to the engine. The properties go through Get and Set, and the
 * conversions between screen and world through Convert, all of which send the id first. Code that
 * reads a value often in one frame does better to keep it in a local.
 */
using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>A camera, by its instance id.</summary>
internal readonly record struct Camera(int Id)
{
    /// <summary>
    /// Nearer than this nothing is drawn. With a perspective view it has to be above zero.
    /// </summary>
    public float NearClipPlane
    {
        get => Get<float>(MethodSigCS.Camera_GetNearClipPlane);
        set => Set(MethodSigCS.Camera_SetNearClipPlane, value);
    }

    /// <summary>
    /// Has to lie beyond the near plane; what is farther away is not drawn.
    /// </summary>
    public float FarClipPlane
    {
        get => Get<float>(MethodSigCS.Camera_GetFarClipPlane);
        set => Set(MethodSigCS.Camera_SetFarClipPlane, value);
    }

    /// <summary>Vertical, in degrees.</summary>
    public float FieldOfView
    {
        get => Get<float>(MethodSigCS.Camera_GetFieldOfView);
        set => Set(MethodSigCS.Camera_SetFieldOfView, value);
    }

    /// <summary>
    /// Decides which size counts: OrthographicSize when true, FieldOfView when false.
    /// </summary>
    public bool Orthographic
    {
        get => Get<bool>(MethodSigCS.Camera_GetOrthographic);
        set => Set(MethodSigCS.Camera_SetOrthographic, value);
    }

    /// <summary>Half the height of what an orthographic camera sees.</summary>
    public float OrthographicSize
    {
        get => Get<float>(MethodSigCS.Camera_GetOrthographicSize);
        set => Set(MethodSigCS.Camera_SetOrthographicSize, value);
    }

    /// <summary>Cameras are drawn in ascending order.</summary>
    public float Depth
    {
        get => Get<float>(MethodSigCS.Camera_GetDepth);
        set => Set(MethodSigCS.Camera_SetDepth, value);
    }

    /// <summary>Width by height.</summary>
    public float Aspect
    {
        get => Get<float>(MethodSigCS.Camera_GetAspect);
        set => Set(MethodSigCS.Camera_SetAspect, value);
    }

    public CameraClearMode ClearMode
    {
        get => Get<CameraClearMode>(MethodSigCS.Camera_GetClearFlags);
        set => Set(MethodSigCS.Camera_SetClearFlags, value);
    }

    public Vector3 Velocity => Get<Vector3>(MethodSigCS.Camera_GetVelocity);

    public int PixelWidth => Get<int>(MethodSigCS.Camera_GetPixelWidth);

    public int PixelHeight => Get<int>(MethodSigCS.Camera_GetPixelHeight);

    /// <summary>In pixels; z is the distance along the view.</summary>
    public Vector3 WorldToScreenPoint(Vector3 world) => Convert<Vector3, Vector3>(MethodSigCS.Camera_WorldToScreenPoint, world);

    /// <summary>
    /// The z going in must be the wanted distance along the view. With 0, a perspective camera
    /// answers with its own position for any pixel.
    /// </summary>
    public Vector3 ScreenToWorldPoint(Vector3 screen) => Convert<Vector3, Vector3>(MethodSigCS.Camera_ScreenToWorldPoint, screen);

    /// <summary>From the near plane through a point of the picture.</summary>
    public Ray ScreenPointToRay(Vector2 screen) => Convert<Vector2, Ray>(MethodSigCS.Camera_ScreenPointToRay, screen);

    /// <summary>
    /// T has to match what the engine answers for this id, as nothing here checks it.
    /// </summary>
    private T Get<T>(MethodSigCS id) where T : unmanaged => Call.To(id).With(Id).Send().Read<T>();

    /// <summary>
    /// T comes from the value passed, so a property's type also fixes what is sent: a float
    /// property sends a float.
    /// </summary>
    private void Set<T>(MethodSigCS id, T value) where T : unmanaged => Call.To(id).With(Id).With(value).Send();

    /// <summary>
    /// The point and the answer have separate types because a ray comes back for a two-dimensional
    /// point.
    /// </summary>
    private TResult Convert<TPoint, TResult>(MethodSigCS id, TPoint point)
        where TPoint : unmanaged
        where TResult : unmanaged =>
        Call.To(id).With(Id).With(point).Send().Read<TResult>();
}
