document.getElementById('version').textContent = (
  navigator.userAgent.match(/(Android|iPhone OS|Chrome|Version)[ /][\d._]+/g) || [navigator.userAgent]
).join('，')

// Without the app nobody else listens to the phone's back key.
if (window.Capacitor)
  window.Capacitor.addListener('App', 'backButton', () => {
    window.Capacitor.nativePromise('App', 'exitApp')
  })
