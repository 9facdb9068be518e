/*
 * Takes one picture or video in a browser page and returns it as an image picker result.
 * `launchCamera` opens a stream, shows it in a full-screen dialog, and lets `takePicture` or
 * `recordVideo` race against the cancel button. However that ends, the stream is stopped and the
 * dialog removed. The file taken goes to `holdFile`, whose address becomes the asset's uri. The
 * permission functions share `openCamera`, which tells a refusal from other failures.
 */
import dayjs from 'dayjs';
import type { ImagePickerAsset, ImagePickerOptions, ImagePickerResult } from 'expo-image-picker';

import { UserAccessibleError } from '~/core/errors/userAccessible';

import { holdFile } from './localFile.web';

const styles = {
  dialog:
    'position:fixed; inset:0; width:100%; height:100%; max-width:none; max-height:none; margin:0; padding:0; border:0; background:#000',
  video: 'width:100%; height:100%; object-fit:contain',
  bar: `position:absolute; left:0; right:0; bottom:0; display:grid; grid-template-columns:1fr auto 1fr; align-items:center;
    padding:20px 16px calc(20px + env(safe-area-inset-bottom)); background:rgba(0,0,0,.4); color:#fff; font:16px system-ui, sans-serif`,
  cancel: 'justify-self:start; min-height:44px; padding:0 12px; border:0; background:none; color:inherit; font:inherit; cursor:pointer',
  shutter:
    'width:68px; height:68px; border:4px solid #fff; border-radius:50%; background:#fff; background-clip:content-box; padding:4px; cursor:pointer',
  time: 'justify-self:end; padding:0 12px; font-variant-numeric:tabular-nums',
};

function add<Tag extends keyof HTMLElementTagNameMap>(parent: HTMLElement, tag: Tag, style: string, text = '') {
  const made = document.createElement(tag);
  made.style.cssText = style;
  made.textContent = text;
  parent.append(made);
  return made;
}

async function openCamera(constraints: MediaStreamConstraints) {
  try {
    // Missing on pages served over plain HTTP.
    return await navigator.mediaDevices.getUserMedia(constraints);
  } catch (error) {
    // A refusal passes through unchanged, so that `requestCameraPermission` can report it as an
    // answer; other failures become a message for the user.
    if (error instanceof DOMException && error.name === 'NotAllowedError') throw error;
    throw new UserAccessibleError('没有可用的摄像头');
  }
}

const close = (stream: MediaStream) => stream.getTracks().forEach(track => track.stop());

export async function readCameraPermission() {
  // Some browsers don't tell, and ask when the camera is opened.
  const status = await navigator.permissions.query({ name: 'camera' }).catch(() => undefined);
  // 'prompt' and an unknown status both give `granted` false and `canAskAgain` true; only 'denied'
  // rules out asking.
  return { granted: status?.state === 'granted', canAskAgain: status?.state !== 'denied' };
}

export async function requestCameraPermission() {
  try {
    // Opening the camera is what makes the browser ask; the stream itself isn't needed and is
    // stopped at once.
    close(await openCamera({ video: true }));
    return { granted: true, canAskAgain: true };
  } catch (error) {
    if (error instanceof UserAccessibleError) throw error;
    return { granted: false, canAskAgain: false };
  }
}

/** Does what a phone's camera app does: shows what the camera sees, and takes one picture or video. */
export async function launchCamera({ mediaTypes, cameraType, quality }: ImagePickerOptions): Promise<ImagePickerResult> {
  // 'videos' or ['videos'] records; undefined, or a list that also names 'images', takes a
  // picture.
  const isVideo = [mediaTypes].flat().every(type => type === 'videos');
  const stream = await openCamera({ video: { facingMode: cameraType === 'front' ? 'user' : 'environment' }, audio: isVideo });
  const dialog = add(document.body, 'dialog', styles.dialog);
  dialog.ariaLabel = isVideo ? '录制' : '拍照';
  const view = add(dialog, 'video', styles.video);
  // Muted, so that the microphone isn't played back while recording; the recorder reads the stream
  // itself and keeps the sound. Without `playsInline`, iPhones may open their own full-screen
  // player.
  Object.assign(view, { srcObject: stream, muted: true, playsInline: true });
  const bar = add(dialog, 'div', styles.bar);
  const cancel = add(bar, 'button', styles.cancel, '取消');
  const shutter = add(bar, 'button', styles.shutter);
  const time = add(bar, 'span', styles.time);
  shutter.ariaLabel = dialog.ariaLabel;
  // Stays so until `play()` resolves: before that, `videoWidth` may still be 0 and a picture would
  // have no size.
  shutter.disabled = true;

  try {
    dialog.showModal();
    const cancelled = new Promise<undefined>(resolve => {
      cancel.onclick = () => resolve(undefined);
      dialog.oncancel = () => resolve(undefined);
    });
    const taken = view.play().then(() => {
      shutter.disabled = false;
      return isVideo ? recordVideo(stream, shutter, time) : takePicture(view, shutter, quality);
    });
    // After a cancel, whatever `taken` still brings is dropped. If playing or shooting fails
    // first, the error reaches the caller by way of `finally`.
    const file = await Promise.race([cancelled, taken]);
    return file ? { canceled: false, assets: [toAsset(file, view)] } : { canceled: true, assets: null };
  } finally {
    close(stream);
    dialog.remove();
  }
}

/**
 * Each call replaces the button's earlier handler, so `recordVideo` can start on one press and
 * stop on the next.
 */
const pressed = (button: HTMLButtonElement) => new Promise(resolve => (button.onclick = resolve));

const nameFile = (content: Blob, prefix: string, extension: string) =>
  new File([content], `${prefix}_${dayjs().format('YYYYMMDD_HHmmss')}.${extension}`, { type: content.type });

async function takePicture(view: HTMLVideoElement, shutter: HTMLButtonElement, quality?: number) {
  await pressed(shutter);
  const canvas = document.createElement('canvas');
  // Sized before drawing, because setting a canvas's width or height clears it.
  canvas.width = view.videoWidth;
  canvas.height = view.videoHeight;
  canvas.getContext('2d')?.drawImage(view, 0, 0);
  const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', quality));
  if (!picture) throw new UserAccessibleError('拍照失败');
  return nameFile(picture, 'IMG', 'jpg');
}

async function recordVideo(stream: MediaStream, shutter: HTMLButtonElement, time: HTMLElement) {
  shutter.style.backgroundColor = '#E5342B';
  await pressed(shutter);
  const extension = MediaRecorder.isTypeSupported('video/mp4') ? 'mp4' : 'webm';
  const recorder = new MediaRecorder(stream, { mimeType: `video/${extension}` });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  // Started without a time slice, the recorder delivers its data on stopping, just before this
  // event, so `parts` is complete once `ended` resolves.
  const ended = new Promise(resolve => (recorder.onstop = resolve));
  recorder.start();
  shutter.style.borderRadius = '16px';
  shutter.ariaLabel = '停止';
  const started = Date.now();
  const clock = setInterval(() => (time.textContent = dayjs(Date.now() - started).format('mm:ss')), 200);
  // Closing the camera ends the recording as well.
  void pressed(shutter).then(() => recorder.stop());
  await ended;
  // Reached after a cancel during recording too, since the stopped tracks end the recorder.
  clearInterval(clock);
  return nameFile(new Blob(parts, { type: `video/${extension}` }), 'VID', extension);
}

const toAsset = (file: File, { videoWidth, videoHeight }: HTMLVideoElement): ImagePickerAsset => ({
  uri: holdFile(file),
  width: videoWidth,
  height: videoHeight,
  type: file.type.startsWith('video') ? 'video' : 'image',
  mimeType: file.type,
  fileName: file.name,
  fileSize: file.size,
  file,
});
