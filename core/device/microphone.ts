import { requireNativeModule } from 'expo';

/** A recording of speech under way: Opus sound in an Ogg file. */
export interface Recording {
  /** The file's address, once the recording has ended. */
  file: Promise<string>;
  stop(): void;
  /** How loud it is, in decibels: from -160 for silence to 0. */
  level(): number;
}

/** Our own, in `modules/opus-recorder`. */
interface OpusRecorder {
  start(): Promise<void>;
  stop(): Promise<string>;
  level(): number;
}

/** Also fails on phones that don't know the format, as before Android 10. */
export async function startRecording(): Promise<Recording> {
  const recorder = requireNativeModule<OpusRecorder>('OpusRecorder');
  await recorder.start();
  let stop = () => {};
  const file = new Promise<void>(resolve => (stop = resolve)).then(() => recorder.stop());
  return { file, stop, level: () => recorder.level() };
}
