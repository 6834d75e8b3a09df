namespace Engine.Jobs;

/// <summary>Work over a range of indices, in any order and on any thread.</summary>
public interface IParallelJob
{
    void Execute(int index);
}
