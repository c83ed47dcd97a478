namespace Zeph.Bots;

/// <summary>Steers against an error by its size, its sum over time and its change.</summary>
sealed class PIDController(float kp, float ki, float kd)
{
    float _Integral;
    float _LastError;

    public float Update(float error, float deltaTime)
    {
        // Frames go on while game time stands still.
        float change = deltaTime > 0 ? (error - _LastError) / deltaTime : 0;
        _Integral += error * deltaTime;
        _LastError = error;
        return kp * error + ki * _Integral + kd * change;
    }

    public void Reset() => _Integral = _LastError = 0;
}
