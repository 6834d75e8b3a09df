/*
 * Divides the screen into the tiles of a TileGrid and has a kernel write a lamp mask for each of
 * them. Declare builds the grid from the camera and sizes the buffer by it; Compute hands the same
 * grid to the kernel and, through Publish, to the shaders that read the result. Both must use one
 * grid, or masks would be looked up under the wrong tile.
 */
using System.Numerics;
using Engine;

namespace Drovan.Rendering;

/// <summary>Fills each tile's mask with the sorted lamps that touch it.</summary>
public sealed class SliceCullingComputePass() : ClusterComputePass("Slice-Culling")
{
    /// <summary>Tiles along each edge of a work group.</summary>
    private const int GroupSide = 8;

    private ComputeShader sliceCulling = null!;
    private int sliceCullingKernel;
    private TileGrid _tiles;

    /// <summary>Columns and rows: one thread for each tile.</summary>
    private Vector2Int dispatchCount;

    private protected override ComputeShader Shader => sliceCulling;

    private protected override void TakeShader(ComputeShader shader)
    {
        sliceCulling = shader;
        sliceCullingKernel = FindKernel("SliceCulling");
    }

    private protected override void Declare(LightClusterData record)
    {
        m_Builder.ConsumeResource(record.lightBuffer);
        _tiles = new TileGrid(m_RenderingData);
        // Kept for Compute, which derives both the kernel's tile counts and the number of groups
        // from it.
        dispatchCount = new Vector2Int(_tiles.columns, _tiles.rows);
        record.sliceCullingBuffer = CreateBuffer(m_Builder, "Slice Culling Buffer", _tiles.BufferCount, _tiles.BufferStride);
    }

    private protected override void Compute(CommandBufferEx cmd, LightClusterData record)
    {
        Bind(cmd, sliceCullingKernel, "lights", record.lightBuffer);
        Bind(cmd, sliceCullingKernel, "Result", record.sliceCullingBuffer);
        cmd.SetComputeVectorParam(sliceCulling, "cameraPositionWS", new Vector4(_tiles.origin, 0));
        cmd.SetComputeVectorParam(sliceCulling, "cameraForwardWS", new Vector4(_tiles.forward, 0));
        cmd.SetComputeVectorParam(sliceCulling, "cameraRightWS", new Vector4(_tiles.right, 0));
        cmd.SetComputeVectorParam(sliceCulling, "cameraUpWS", new Vector4(_tiles.up, 0));
        // Packs two things into one vector: the slice scale in x and y, the columns and rows in z
        // and w.
        cmd.SetComputeVectorParam(sliceCulling, "scale", new Vector4(_tiles.sliceScale, dispatchCount.X, dispatchCount.Y));
        cmd.SetComputeIntParam(sliceCulling, "_LightCount", LightCount);
        cmd.SetComputeIntParam(sliceCulling, ClusterShaderNames.TileCountX, dispatchCount.X);
        cmd.SetComputeIntParam(sliceCulling, "_AdditionalLightsTileCountY", dispatchCount.Y);
        cmd.SetComputeIntParam(sliceCulling, ClusterShaderNames.WordsPerTile, TileGrid.WordsPerTile);
        // Rounds up so that a partly filled group at the right or last row still runs: 30 columns
        // need (30 + 7) / 8 = 4 groups, 33 need 5. Threads beyond the grid can therefore occur.
        cmd.DispatchCompute(
            sliceCulling, sliceCullingKernel, (dispatchCount.X + GroupSide - 1) / GroupSide, (dispatchCount.Y + GroupSide - 1) / GroupSide, 1);
        _tiles.Publish(cmd, record);
        cmd.SetGlobalBuffer(ClusterShaderNames.Tiles, record.sliceCullingBuffer!.computeBuffer!);
    }
}
