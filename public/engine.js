// The app needs an engine that does what Chromium 92 does. Makers of phones number theirs as they like, so it is asked
// what it can do. Any engine must understand this file, and old.js.
if (!([].at && window.OffscreenCanvas)) location.replace('/old.html')
