/*
 * Records the microphone through the browser's `MediaRecorder` and delivers the sound as an Ogg
 * file. One stream feeds both the recorder and the level meter. Ending or failing settles `ended`,
 * which first closes the meter and releases the microphone; only after a proper end are the parts
 * joined, converted if needed and passed to `holdFile`.
 */
import { holdFile } from './localFile.web';
import type { Recording } from './microphone';
import { toOggOpus } from './oggOpus';

const OGG = 'audio/ogg;codecs=opus';
const WEBM = 'audio/webm;codecs=opus';
const SILENCE = -160;

/** Reads how loud a stream is, until it is closed. */
function openMeter(stream: MediaStream) {
  const context = new AudioContext();
  const analyser = context.createAnalyser();
  context.createMediaStreamSource(stream).connect(analyser);
  const samples = new Float32Array(analyser.fftSize);
  return {
    close: () => void context.close(),
    level() {
      analyser.getFloatTimeDomainData(samples);
      // The mean square of the samples gives the power: a steady 0.1 makes 0.01, hence -20
      // decibels. Pure zeros would give minus infinity, which the floor turns into -160.
      const power = samples.reduce((sum, sample) => sum + sample * sample, 0) / samples.length;
      return Math.max(SILENCE, 10 * Math.log10(power));
    },
  };
}

async function inOgg(recorded: Blob) {
  if (recorded.type.startsWith('audio/ogg')) return recorded;
  return new Blob(toOggOpus(new Uint8Array(await recorded.arrayBuffer())), { type: OGG });
}

export async function startRecording(): Promise<Recording> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } });
  const mimeType = MediaRecorder.isTypeSupported(OGG) ? OGG : WEBM;
  const recorder = new MediaRecorder(stream, { mimeType, audioBitsPerSecond: 16_000 });
  const meter = openMeter(stream);
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  // Handlers are set before `start`. With no time slice given, the data comes when recording
  // stops, ahead of the stop event, so `parts` is complete once this resolves.
  const ended = new Promise((resolve, reject) => {
    recorder.onstop = resolve;
    recorder.onerror = reject;
  }).finally(() => {
    meter.close();
    stream.getTracks().forEach(track => track.stop());
  });
  recorder.start();
  return {
    file: ended.then(async () => holdFile(await inOgg(new Blob(parts, { type: recorder.mimeType })))),
    // `MediaRecorder.stop` throws on an inactive recorder, so a second call does nothing.
    stop: () => recorder.state !== 'inactive' && recorder.stop(),
    level: meter.level,
  };
}
