import type { AlertButton } from 'react-native';

import type { Alert as PhoneAlert, DialogOptions } from './alert';
import { sceneChanged } from './secondTap';
import { onBrowserBack } from './useBrowserBack';

const styles = {
  // The wide shadow dims the page: a backdrop takes no inline style.
  dialog: `border:0; border-radius:12px; padding:0; width:min(300px, calc(100vw - 48px)); margin:auto; overflow:visible;
    background:#fff; color:#333; font:15px/1.5 system-ui, sans-serif; box-shadow:0 0 0 100vmax rgba(0,0,0,.4)`,
  panel: 'padding:20px 8px 8px',
  title: 'margin:0 16px 8px; font-size:17px; font-weight:600; line-height:1.4',
  message: 'margin:0 16px 16px; color:#666; white-space:pre-wrap; overflow-wrap:anywhere; max-height:50vh; overflow:auto',
  buttons: 'display:flex; flex-wrap:wrap; justify-content:flex-end; margin:0',
  button:
    'border:0; background:none; padding:0 16px; min-height:44px; border-radius:8px; font:inherit; font-weight:500; cursor:pointer; outline-color:#027BDE',
};
const colors = { default: '#027BDE', cancel: '#666', destructive: '#CA0813' };

function element<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, style: string, text = '') {
  const made = document.createElement(tag);
  made.style.cssText = style;
  made.textContent = text;
  return made;
}

const TO_LEAVE = 1000;

/** Looks and answers like the phone's dialog: one press, then it is gone; only a cancelable one closes without. */
function alert(title: string, message?: string, buttons: AlertButton[] = [], options: DialogOptions = {}) {
  const dialog = element('dialog', styles.dialog);
  const panel = element('div', styles.panel);
  const row = element('div', styles.buttons);
  const close = (then?: () => void) => {
    if (!dialog.isConnected) return;
    stopHearing();
    dialog.close();
    dialog.remove();
    sceneChanged();
    then?.();
  };
  for (const { text = '确定', style = 'default', onPress } of buttons.length ? buttons : ([{}] as AlertButton[])) {
    const button = element('button', `${styles.button}; color:${colors[style]}`, text);
    button.type = 'button';
    button.onclick = () => close(() => onPress?.());
    button.autofocus = style === 'cancel'; // a second Enter must not confirm
    row.append(button);
  }
  if (title) panel.append(element('h2', styles.title, title));
  if (message) panel.append(element('p', styles.message, message));
  panel.append(row);
  dialog.append(panel);
  dialog.role = 'alertdialog';
  dialog.ariaLabel = title || message || null;

  const dismiss = () => options.cancelable && close(options.onDismiss);
  dialog.onclick = event => event.target === dialog && dismiss();
  dialog.onkeydown = event => {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    dismiss();
  };
  // The dialog belongs to its screen, and must not stay over the one before. An answer would still reach a screen that is just leaving.
  const onLeft = () => close(() => void setTimeout(() => options.onDismiss?.(), TO_LEAVE));
  const stopHearing = onBrowserBack({ onBack: dismiss, onLeft });
  options.signal?.addEventListener('abort', () => close());
  document.body.append(dialog);
  dialog.showModal();
  sceneChanged();
}

export const Alert: typeof PhoneAlert = { alert };
