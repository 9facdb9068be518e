import { requireNativeModule } from 'expo';

/** A recording of speech under way: Opus sound in an Ogg file. */
export interface Recording {
  /** The file's address, once the recording has ended, by `stop` or by itself. */
  file: Promise<string>;
  stop(): void;
  /** How loud it is, in decibels: from -160 for silence to 0. */
  level(): number;
}

interface OpusRecorder {
  start(): Promise<void>;
  ended(): Promise<string>;
  stop(): void;
  level(): number;
}

/** Also fails when the phone knows no such format, as before Android 10. */
export async function startRecording(): Promise<Recording> {
  const recorder = requireNativeModule<OpusRecorder>('OpusRecorder');
  await recorder.start();
  return { file: recorder.ended(), stop: () => recorder.stop(), level: () => recorder.level() };
}
