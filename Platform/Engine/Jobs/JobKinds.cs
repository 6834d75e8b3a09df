namespace Engine.Jobs;

/// <summary>Work that runs once, on any thread. The job is copied when it is scheduled: results go into arrays.</summary>
public interface IJob
{
    void Execute();
}

/// <summary>Work over a range of indices, in any order and on any thread.</summary>
public interface IParallelJob
{
    void Execute(int index);
}

/// <summary>Work for each living transform of a list, in any order and on any thread.</summary>
public interface ITransformJob
{
    void Execute(int index, in TransformAccess transform);
}
