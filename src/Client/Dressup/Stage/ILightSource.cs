namespace Varnel.Ostrel.Dressup;

/// <summary>A screen that follows the light switch. Each <see cref="Dimmed"/> below it follows the screen.</summary>
public interface ILightSource
{
    Observable<bool> IsLightOn { get; }
}
