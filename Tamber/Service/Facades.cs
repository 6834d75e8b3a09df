namespace Tamber;

// The doors to the services. Each class named here is part of this assembly, so none of them gives null.

public static class ABTest
{
    public static IABTestService Service => (IABTestService)ServiceProvider.Instance.GetService(ServiceType.ABTest)!;
}

public static class Account
{
    public static IAccountCorvaneService Service =>
        (IAccountCorvaneService)ServiceProvider.Instance.GetService(ServiceType.Account, "Corvane")!;
}

public static class App
{
    public static IAppService Service => (IAppService)ServiceProvider.Instance.GetService(ServiceType.App)!;
}

public static class AppsFlyer
{
    public static IAppsFlyerService Service => (IAppsFlyerService)ServiceProvider.Instance.GetService(ServiceType.AppsFlyer)!;
}

public static class Bulletin
{
    public static IBulletinService Service => (IBulletinService)ServiceProvider.Instance.GetService(ServiceType.Bulletin)!;
}

public static class CdKey
{
    public static ICdKeyService Service => (ICdKeyService)ServiceProvider.Instance.GetService(ServiceType.CdKey)!;
}

public static class Compliance
{
    public static IComplianceService Service => (IComplianceService)ServiceProvider.Instance.GetService(ServiceType.Compliance)!;
}

public static class Diagnosis
{
    public static IDiagnosisService Service => (IDiagnosisService)ServiceProvider.Instance.GetService(ServiceType.Diagnosis)!;
}

public static class Firebase
{
    public static IFirebaseService Service => (IFirebaseService)ServiceProvider.Instance.GetService(ServiceType.Firebase)!;
}

public static class Location
{
    public static ILocationService Service => (ILocationService)ServiceProvider.Instance.GetService(ServiceType.Location)!;
}

public static class RealName
{
    public static IRealNameService Service => (IRealNameService)ServiceProvider.Instance.GetService(ServiceType.RealName)!;
}

public static class Report
{
    public static IReportService Service => (IReportService)ServiceProvider.Instance.GetService(ServiceType.Report)!;
}

public static class Role
{
    public static IRoleService Service => (IRoleService)ServiceProvider.Instance.GetService(ServiceType.Role)!;
}

public static class System
{
    public static ISystemService Service => (ISystemService)ServiceProvider.Instance.GetService(ServiceType.System)!;
}

public static class VigilMonitor
{
    public static IVigilMonitorService Service => (IVigilMonitorService)ServiceProvider.Instance.GetService(ServiceType.VigilMonitor)!;
}

public static class Webview
{
    public static IWebviewService Service => (IWebviewService)ServiceProvider.Instance.GetService(ServiceType.Webview)!;
}
