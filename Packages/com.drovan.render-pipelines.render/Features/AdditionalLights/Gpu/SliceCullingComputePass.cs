using System.Numerics;

namespace Drovan.Rendering;

/// <summary>Fills each tile's mask with the sorted lamps that touch it.</summary>
public sealed class SliceCullingComputePass() : ClusterComputePass("Slice-Culling")
{
    /// <summary>Tiles along each edge of a work group.</summary>
    private const int GroupSide = 8;

    private int sliceCullingKernel;
    private TileGrid _tiles;

    private protected override void FindKernels() => sliceCullingKernel = FindKernel("SliceCulling");

    private protected override void Declare(LightClusterData record)
    {
        m_Builder.ConsumeResource(record.lightBuffer);
        _tiles = new TileGrid(m_RenderingData);
        record.sliceCullingBuffer = CreateBuffer(m_Builder, "Slice Culling Buffer", _tiles.BufferCount, _tiles.BufferStride);
    }

    private protected override void Compute(CommandBufferEx cmd, LightClusterData record)
    {
        Bind(cmd, sliceCullingKernel, "lights", record.lightBuffer);
        Bind(cmd, sliceCullingKernel, "Result", record.sliceCullingBuffer);
        cmd.SetComputeVectorParam(Shader, "cameraPositionWS", new Vector4(_tiles.origin, 0));
        cmd.SetComputeVectorParam(Shader, "cameraForwardWS", new Vector4(_tiles.forward, 0));
        cmd.SetComputeVectorParam(Shader, "cameraRightWS", new Vector4(_tiles.right, 0));
        cmd.SetComputeVectorParam(Shader, "cameraUpWS", new Vector4(_tiles.up, 0));
        cmd.SetComputeVectorParam(Shader, "scale", new Vector4(_tiles.sliceScale, _tiles.columns, _tiles.rows));
        cmd.SetComputeIntParam(Shader, "_LightCount", LightCount);
        cmd.SetComputeIntParam(Shader, ClusterShaderNames.TileCountX, _tiles.columns);
        cmd.SetComputeIntParam(Shader, "_AdditionalLightsTileCountY", _tiles.rows);
        cmd.SetComputeIntParam(Shader, ClusterShaderNames.WordsPerTile, TileGrid.WordsPerTile);
        cmd.DispatchCompute(Shader, sliceCullingKernel, (_tiles.columns + GroupSide - 1) / GroupSide, (_tiles.rows + GroupSide - 1) / GroupSide, 1);
        _tiles.Publish(cmd, record);
        cmd.SetGlobalBuffer(ClusterShaderNames.Tiles, record.sliceCullingBuffer!.computeBuffer!);
    }
}
