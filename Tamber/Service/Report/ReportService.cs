namespace Tamber;

public interface IReportService : IService
{
    IETService ET { get; }

    IMonitorService Monitor { get; }
}

public sealed class ReportService : IReportService
{
    public IETService ET { get; } = new ETService();

    public IMonitorService Monitor { get; } = new MonitorService();
}
