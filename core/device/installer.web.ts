import { Alert } from './alert';
import { readFile } from './cachedFiles.web';

/** A page installs nothing: the browser saves the package, from where it can reach a phone. */
export async function openInstaller(uri: string) {
  const file = await readFile(uri);
  if (!file) return;
  const link = document.createElement('a');
  link.href = URL.createObjectURL(file);
  link.download = decodeURIComponent(uri.slice(uri.lastIndexOf('/') + 1));
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
  Alert.alert('安装包已保存', '浏览器中不能安装应用，请在手机上打开安装包');
}
