@if not exist "%~dp0program\Zeph.Game.exe" echo Unpack the whole zip file first, then start Zeph.cmd from there.& pause & exit /b 1
@rem The runtime protects new code by mapping its memory twice, which slows the start and fails under Wine.
@set DOTNET_EnableWriteXorExecute=0
@rem With two graphics cards, Windows gives programs the weak one by default. A choice that the player has made there is kept.
@set cards=HKCU\Software\Microsoft\DirectX\UserGpuPreferences
@reg query %cards% /v "%~dp0program\Zeph.Game.exe" >nul 2>nul
@if errorlevel 1 reg add %cards% /v "%~dp0program\Zeph.Game.exe" /d "GpuPreference=2;" >nul 2>nul
@start "" "%~dp0program\Zeph.Game.exe" %*
