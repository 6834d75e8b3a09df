/*
 * Holds two whole numbers, X before Y in memory, compared by value.
 */
using System.Runtime.InteropServices;

namespace Engine;

[StructLayout(LayoutKind.Sequential)]
public record struct Vector2Int(int X, int Y);
