using System.Numerics;
using Engine;
using Game.Client;
using Tulk;

namespace Game.Calls;

/// <summary>Shapes of lines for the next picture. Colour and matrix hold for what is drawn after them.</summary>
internal static class Gizmos
{
    public static void SetColor(Color color) => Call.To(MethodSigCS.Gizmos_SetColor).With(color).Send();

    /// <summary>From the shapes' own space into the world.</summary>
    public static void SetMatrix(Matrix4x4 matrix) => Call.To(MethodSigCS.Gizmos_SetMatrix).With(matrix).Send();

    public static void DrawLine(Vector3 from, Vector3 to) => Call.To(MethodSigCS.Gizmos_DrawLine).With(from).With(to).Send();

    public static void DrawWireSphere(Vector3 center, float radius) => Call.To(MethodSigCS.Gizmos_DrawWireSphere).With(center).With(radius).Send();
}
