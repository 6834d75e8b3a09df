/*
 * Keeps world positions for one ambient and measures how far each is from the listener, in squared
 * units. Update first refreshes the positions through UpdatePositions, then the nearest point and
 * the distances, which rest on those positions. Both arrays get their length in the constructor
 * and are refilled in place, so the ambient's kind and its number of enabled vertices must still
 * fit them at each update.
 */
using System.Numerics;
using static Tulk.Audio.WwiseDefine;

namespace Tulk.Audio;

/// <summary>The places of one ambient in the world, with their squared distances to the listener.</summary>
public sealed class WwiseAmbientInfo
{
    internal WwiseAmbientInfo(WwiseAmbient ambient)
    {
        int count = ambient.AmbientSoundType == AmbientSoundType.PlaneByMesh ? ambient.EnabledVertices.Length : 1;
        PositionPointArray = new Vector3[count];
        PositionPointSqrMagnitudeArray = new float[count];
        Array.Fill(PositionPointSqrMagnitudeArray, float.PositiveInfinity);
    }

    /// <summary>
    /// Keeps its old value when an update finds no listener or no point on the mesh; the infinite
    /// distance beside it then marks it as stale.
    /// </summary>
    public Vector3 NearestPoint { get; private set; }

    public float NearestPointSqrMagnitude { get; private set; } = float.PositiveInfinity;

    /// <summary>The vertices of a mesh; one place for the other kinds.</summary>
    public Vector3[] PositionPointArray { get; }

    public float[] PositionPointSqrMagnitudeArray { get; }

    /// <param name="listener">Null when there is none: then everything is infinitely far.</param>
    /// <param name="sqrRange">0 for an event without a place, which needs no distances.</param>
    internal void Update(WwiseAmbient ambient, Vector3? listener, float sqrRange)
    {
        UpdatePositions(ambient, listener);
        if (sqrRange == 0)
            return;

        // Cleared before the early returns below, so that no distance from an earlier update
        // survives them.
        Array.Fill(PositionPointSqrMagnitudeArray, float.PositiveInfinity);
        NearestPointSqrMagnitude = float.PositiveInfinity;
        bool isMesh = ambient.AmbientSoundType == AmbientSoundType.PlaneByMesh;
        if (listener is not { } ear || isMesh && !ambient.NearestPointOnMesh(ear, out _))
            return;
        NearestPoint = ambient.NearestPoint;
        NearestPointSqrMagnitude = Vector3.DistanceSquared(isMesh ? NearestPoint : PositionPointArray[0], ear);
        // With a range of 20, sqrRange is 400: a mesh 25 away gives 625, so its vertices stay at
        // infinity while NearestPointSqrMagnitude keeps 625.
        if (isMesh && NearestPointSqrMagnitude > sqrRange)
            return;
        for (int i = 0; i < PositionPointArray.Length; i++)
            PositionPointSqrMagnitudeArray[i] = Vector3.DistanceSquared(PositionPointArray[i], ear);
    }

    private void UpdatePositions(WwiseAmbient ambient, Vector3? listener)
    {
        if (ambient.AmbientSoundType == AmbientSoundType.PlaneByMesh)
        {
            Matrix4x4 toWorld = ambient.Transform.LocalToWorld;
            ReadOnlySpan<Vector3> vertices = ambient.EnabledVertices;
            for (int i = 0; i < vertices.Length; i++)
                PositionPointArray[i] = Vector3.Transform(vertices[i], toWorld);
        }
        else if (listener is not { } ear)
        {
            // With no listener to be nearest to, the object's own position stands in.
            PositionPointArray[0] = ambient.Transform.Position;
        }
        else if (ambient.AmbientSoundType == AmbientSoundType.PlaneByCollider)
        {
            ambient.NearestPointOnCollider(ear, out PositionPointArray[0]);
        }
        else
        {
            ambient.NearestPointOnPoint(ear, out PositionPointArray[0]);
        }
    }
}
