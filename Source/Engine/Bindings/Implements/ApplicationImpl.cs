using Engine;

namespace Tulk.Impl;
#pragma warning disable HOST003

/// <summary>Facts about the program, and its end.</summary>
public static partial class ApplicationImpl
{
    public static partial void Bind();

    private static void Application_getVersion(MemoryStore store) =>
        SharedInvokeStack.Return(HotfixManager.SupportHotfix() ? HotfixManager.GetBundlesVersion() : App.Version);

    private static void Application_getIsPlaying(MemoryStore store) => SharedInvokeStack.Return(App.IsPlaying);

    private static void Application_getIsFocus(MemoryStore store) => SharedInvokeStack.Return(App.IsFocused);

    private static void Application_getIsRunInBackground(MemoryStore store) => SharedInvokeStack.Return(App.RunInBackground);

    private static void Application_getIsMobilePlatform(MemoryStore store) => SharedInvokeStack.Return(App.IsMobile);

    private static void Application_getIsConsolePlatform(MemoryStore store) => SharedInvokeStack.Return(false);

    private static void Application_getIsEditor(MemoryStore store) => SharedInvokeStack.Return(false);

    private static void Application_getDataPath(MemoryStore store) => SharedInvokeStack.Return(App.DataPath);

    private static void Application_getStreamingAssetPath(MemoryStore store) => SharedInvokeStack.Return(App.StreamingAssetsPath);

    private static void Application_getPersistentDataPath(MemoryStore store) => SharedInvokeStack.Return(App.PersistentDataPath);

    private static void Application_getTemporaryCachePath(MemoryStore store) => SharedInvokeStack.Return(App.TemporaryCachePath);

    private static void Application_getAbsoluteURL(MemoryStore store) => SharedInvokeStack.Return(App.AbsoluteUrl);

    private static void Application_getInstallerName(MemoryStore store) => SharedInvokeStack.Return(App.InstallerName);

    private static void Application_getIdentifier(MemoryStore store) => SharedInvokeStack.Return(App.Identifier);

    private static void Application_getTargetFrameRate(MemoryStore store) => SharedInvokeStack.Return(App.TargetFrameRate);

    private static void Application_getSystemLanguage(MemoryStore store) => SharedInvokeStack.Return(DeviceInfo.Current.Language);

    private static void Application_setIsRunInBackground(MemoryStore store) => App.RunInBackground = store.Read<bool>();

    private static void Application_setTargetFrameRate(MemoryStore store) => App.TargetFrameRate = store.Read<int>();

    private static void Application_Quit(MemoryStore store) => App.Quit(store.Read<int>());
}
