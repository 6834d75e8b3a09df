using System.Numerics;
using Engine;
using Engine.Rendering;

namespace Tulk.Impl;

/// <summary>Textures that the device draws into, those of the shared pool, and the one that is drawn into now.</summary>
public static partial class RenderTextureImpl
{
    public static partial void Bind();

    /// `RenderTextureDescriptor` -> twin, or 0
    private static void Asset_RT_Create_1(MemoryStore store)
    {
        RenderTextureDescriptor descriptor = default;
        store.ReadExt(ref descriptor);
        Return(new RenderTexture(descriptor));
    }

    /// handle render texture whose settings are taken over -> twin
    private static void Asset_RT_Create_2(MemoryStore store) => Return(new RenderTexture(Read(store).Descriptor));

    /// int width, int height, int depth buffer bits, int `DefaultFormat` -> twin, or 0
    private static void Asset_RT_Create_3(MemoryStore store) => Return(new RenderTexture(
        store.Read<int>(), store.Read<int>(), store.Read<int>(), GraphicsCapabilities.Current.GetFormat(store.Read<DefaultFormat>())));

    /// int width, int height, int depth bits, int `GraphicsFormat` -> twin, or 0
    private static void Asset_RT_Create_4(MemoryStore store) => Create(store, static _ => 1);

    /// int width, int height, int depth bits, int `GraphicsFormat`, int mip count -> twin
    private static void Asset_RT_Create_5(MemoryStore store) => Create(store, static s => s.Read<int>());

    /// int width, int height, int `GraphicsFormat` of the colours, int `GraphicsFormat` of depth and stencil, int mip count -> twin
    private static void Asset_RT_Create_6(MemoryStore store)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        var color = store.Read<GraphicsFormat>();
        var depthStencil = store.Read<GraphicsFormat>();
        int mipCount = store.Read<int>();
        Return(new RenderTexture(new RenderTextureDescriptor(width, height, color, 0, mipCount) { DepthStencilFormat = depthStencil, UseMipMap = mipCount != 1 }));
    }

    /// int width, int height, int depth bits, int `RenderTextureFormat`, int mip count -> twin, or 0
    private static void Asset_RT_Create_7(MemoryStore store)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        int depthBits = store.Read<int>();
        var format = store.Read<RenderTextureFormat>();
        int mipCount = store.Read<int>();
        Return(new RenderTexture(new RenderTextureDescriptor(width, height, format, depthBits, mipCount) { UseMipMap = mipCount != 1 }));
    }

    /// handle render texture -> bool
    private static void Asset_RT_getSRGB(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.Srgb);

    /// handle render texture -> bool
    private static void Asset_RT_getIsPowerOfTwo(MemoryStore store)
    {
        RenderTexture texture = Read(store);
        SharedInvokeStack.Return(BitOperations.IsPow2(texture.Width) && BitOperations.IsPow2(texture.Height));
    }

    /// handle render texture -> bool
    private static void Asset_RT_getUseMipMap(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.UseMipMap);

    /// handle render texture -> bool
    private static void Asset_RT_getAutoGenerateMips(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.AutoGenerateMips);

    /// handle render texture -> bool
    private static void Asset_RT_getBindTextureMS(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.BindMultisampled);

    /// handle render texture -> bool
    private static void Asset_RT_getEnableRandomWrite(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.EnableRandomWrite);

    /// handle render texture -> bool
    private static void Asset_RT_getUseDynamicScale(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.UseDynamicScale);

    /// handle render texture -> int
    private static void Asset_RT_getDepth(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.DepthBufferBits);

    /// handle render texture -> int
    private static void Asset_RT_getVolumeDepth(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.VolumeDepth);

    /// handle render texture -> int
    private static void Asset_RT_getAntiAliasing(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.MsaaSamples);

    /// handle render texture -> int `GraphicsFormat`
    private static void Asset_RT_getStencilFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.StencilFormat);

    /// handle render texture -> int `GraphicsFormat`
    private static void Asset_RT_getDepthStencilFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.DepthStencilFormat);

    /// handle render texture -> int `RenderTextureFormat`
    private static void Asset_RT_getFormat(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.ColorFormat);

    /// handle render texture -> int `RenderTextureMemoryless`
    private static void Asset_RT_getMemorylessMode(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.Memoryless);

    /// handle render texture -> int `TextureDimension`
    private static void Asset_RT_getDimension(MemoryStore store) => SharedInvokeStack.Return(Read(store).Descriptor.Dimension);

    /// handle render texture -> `RenderTextureDescriptor`
    private static void Asset_RT_getDescriptor(MemoryStore store)
    {
        RenderTextureDescriptor descriptor = Read(store).Descriptor;
        SharedInvokeStack.BeforePush().WriteExt(descriptor);
        SharedInvokeStack.Push();
    }

    // A texture that was made with one level gets all of them.
    /// handle render texture, bool
    private static void Asset_RT_setUseMipMap(MemoryStore store) => Change<bool>(store, static (settings, value) =>
        settings with { UseMipMap = value, MipCount = value && settings.MipCount == 1 ? 0 : settings.MipCount });

    /// handle render texture, bool
    private static void Asset_RT_setAutoGenerateMips(MemoryStore store) => Change<bool>(store, static (settings, value) => settings with { AutoGenerateMips = value });

    /// handle render texture, bool
    private static void Asset_RT_setBindTextureMS(MemoryStore store) => Change<bool>(store, static (settings, value) => settings with { BindMultisampled = value });

    /// handle render texture, bool
    private static void Asset_RT_setEnableRandomWrite(MemoryStore store) => Change<bool>(store, static (settings, value) => settings with { EnableRandomWrite = value });

    /// handle render texture, bool
    private static void Asset_RT_setUseDynamicScale(MemoryStore store) => Change<bool>(store, static (settings, value) => settings with { UseDynamicScale = value });

    /// handle render texture, int
    private static void Asset_RT_setDepth(MemoryStore store) => Change<int>(store, static (settings, value) => settings with { DepthBufferBits = value });

    /// handle render texture, int
    private static void Asset_RT_setVolumeDepth(MemoryStore store) => Change<int>(store, static (settings, value) => settings with { VolumeDepth = value });

    /// handle render texture, int
    private static void Asset_RT_setAntiAliasing(MemoryStore store) => Change<int>(store, static (settings, value) => settings with { MsaaSamples = value });

    /// handle render texture, int `GraphicsFormat`
    private static void Asset_RT_setStencilFormat(MemoryStore store) => Change<GraphicsFormat>(store, static (settings, value) => settings with { StencilFormat = value });

    /// handle render texture, int `GraphicsFormat`
    private static void Asset_RT_setDepthStencilFormat(MemoryStore store) => Change<GraphicsFormat>(store, static (settings, value) => settings with { DepthStencilFormat = value });

    /// handle render texture, int `RenderTextureFormat`
    private static void Asset_RT_setFormat(MemoryStore store) => Change<RenderTextureFormat>(store, static (settings, value) => settings with { ColorFormat = value });

    /// handle render texture, int `RenderTextureMemoryless`
    private static void Asset_RT_setMemorylessMode(MemoryStore store) => Change<RenderTextureMemoryless>(store, static (settings, value) => settings with { Memoryless = value });

    /// handle render texture, int `TextureDimension`
    private static void Asset_RT_setDimension(MemoryStore store) => Change<TextureDimension>(store, static (settings, value) => settings with { Dimension = value });

    /// handle render texture, `RenderTextureDescriptor`
    private static void Asset_RT_setDescriptor(MemoryStore store)
    {
        RenderTexture texture = Read(store);
        RenderTextureDescriptor descriptor = default;
        store.ReadExt(ref descriptor);
        texture.Descriptor = descriptor;
    }

    /// handle render texture -> bool
    private static void Asset_RT_DoCreate(MemoryStore store) => SharedInvokeStack.Return(Read(store).Create());

    /// handle render texture
    private static void Asset_RT_DoRelease(MemoryStore store) => Read(store).Release();

    /// handle render texture -> bool
    private static void Asset_RT_IsCreated(MemoryStore store) => SharedInvokeStack.Return(Read(store).IsCreated);

    /// handle render texture
    private static void Asset_RT_GenerateMips(MemoryStore store) => Read(store).GenerateMips();

    /// handle render texture, bool colours, bool depth
    private static void Asset_RT_DiscardContents(MemoryStore store) => Read(store).DiscardContents(store.Read<bool>(), store.Read<bool>());

    /// handle render texture
    private static void Asset_RT_ResolveAntiAliasedSurface(MemoryStore store) => Read(store).ResolveAntiAliasedSurface();

    /// handle render texture, handle texture
    private static void Asset_RT_ResolveAntiAliasedSurface_1(MemoryStore store) => Read(store).ResolveAntiAliasedSurface(Alive(Read(store)));

    /// handle render texture, inline text name
    private static void Asset_RT_SetGlobalShaderProperty(MemoryStore store)
    {
        RenderTexture texture = Read(store);
        string? name = null;
        store.Read(ref name);
        texture.SetGlobalShaderProperty(name!);
    }

    /// handle render texture, or 0 for the window's picture
    private static void Asset_RT_SetActive(MemoryStore store) => RenderTexture.Active = Alive(Read(store));

    /// nothing -> twin, or 0
    private static void Asset_RT_GetActive(MemoryStore store) => Return(RenderTexture.Active);

    /// handle render texture -> bool
    private static void Asset_RT_SupportsStencil(MemoryStore store) =>
        SharedInvokeStack.Return(Alive(Read(store)) is { SupportsStencil: true });

    /// handle render texture
    private static void Asset_RT_ReleaseTemporary(MemoryStore store) => RenderTexture.ReleaseTemporary(Read(store));

    /// `RenderTextureDescriptor` -> twin of a texture of the pool, or 0
    private static void Asset_RT_GetTemporary(MemoryStore store)
    {
        RenderTextureDescriptor descriptor = default;
        store.ReadExt(ref descriptor);
        ReturnTemporary(() => descriptor);
    }

    /// int width, int height, int depth bits, int `GraphicsFormat`, int msaa samples, int `RenderTextureMemoryless` -> twin of a texture of the pool, or 0
    private static void Asset_RT_GetTemporary_1(MemoryStore store) => ReturnTemporary(() =>
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        int depthBits = store.Read<int>();
        return new RenderTextureDescriptor(width, height, store.Read<GraphicsFormat>(), depthBits)
        {
            MsaaSamples = store.Read<int>(),
            Memoryless = store.Read<RenderTextureMemoryless>(),
        };
    });

    /// int width, int height, int depth bits, int `RenderTextureFormat`, int `RenderTextureReadWrite`, int msaa samples, int `RenderTextureMemoryless`, bool use dynamic scale -> twin of a texture of the pool, or 0
    private static void Asset_RT_GetTemporary_2(MemoryStore store) => ReturnTemporary(() =>
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        int depthBits = store.Read<int>();
        var format = store.Read<RenderTextureFormat>();
        bool srgb = store.Read<RenderTextureReadWrite>() switch
        {
            RenderTextureReadWrite.Srgb => true,
            RenderTextureReadWrite.Linear => false,
            _ => GraphicsSettings.ColorSpace == ColorSpace.Linear,
        };
        return new RenderTextureDescriptor(width, height, format, depthBits)
        {
            Srgb = srgb,
            MsaaSamples = store.Read<int>(),
            Memoryless = store.Read<RenderTextureMemoryless>(),
            UseDynamicScale = store.Read<bool>(),
        };
    });

    /// <summary>Null for a handle that names no render texture.</summary>
    internal static RenderTexture? ReadOptional(MemoryStore store)
    {
        var wrapper = store.ReadManagedObject<RenderTextureWrapper>();
        return wrapper != null ? wrapper.rt : null;
    }

    // Texture, setting.
    private static void Change<T>(MemoryStore store, Func<RenderTextureDescriptor, T, RenderTextureDescriptor> change) where T : unmanaged
    {
        RenderTexture texture = Read(store);
        texture.Descriptor = change(texture.Descriptor, store.Read<T>());
    }

    /// <summary>The texture of a live wrapper. A missing one fails the call at its first use.</summary>
    private static RenderTexture Read(MemoryStore store) => store.ReadUnityObject<RenderTexture>()!;

    /// <summary>A destroyed texture is none.</summary>
    private static RenderTexture? Alive(RenderTexture? texture) => texture != null ? texture : null;

    /// <summary>Without a format for colours the texture has depth alone.</summary>
    private static void Create(MemoryStore store, Func<MemoryStore, int> readMipCount)
    {
        int width = store.Read<int>();
        int height = store.Read<int>();
        int depthBits = store.Read<int>();
        var format = store.Read<GraphicsFormat>();
        int mipCount = readMipCount(store);
        Return(new RenderTexture(new RenderTextureDescriptor(width, height, format, depthBits, mipCount) { UseMipMap = mipCount != 1 }));
    }

    private static void Return(RenderTexture? texture) => SharedInvokeStack.Return(texture.ToNativePointer());

    /// <summary>A pool that cannot give a texture answers 0; the reason stands in the log.</summary>
    private static void ReturnTemporary(Func<RenderTextureDescriptor> read)
    {
        RenderTexture? texture = null;
        try
        {
            texture = RenderTexture.GetTemporary(read());
        }
        catch (Exception error)
        {
            Log.Error($"RenderTexture.GetTemporary failed!\n{error.Describe()}");
        }
        Return(texture);
    }
}
