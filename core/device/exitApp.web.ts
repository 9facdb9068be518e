/** A page may close only a window that a script has opened; any other is left empty. */
export function exitApp() {
  window.close();
  window.location.replace('about:blank');
}
