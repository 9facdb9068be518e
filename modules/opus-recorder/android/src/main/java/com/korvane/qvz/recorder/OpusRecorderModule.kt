package com.korvane.qvz.recorder

import android.media.MediaRecorder
import android.net.Uri
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File
import kotlin.math.log10

/** The system's codes, which have names only since Android 10. */
private const val OGG = 11
private const val OPUS = 7

private const val SILENCE = -160.0

/** Records speech as the recognition service takes it; expo-audio knows neither the format nor the codec. */
class OpusRecorderModule : Module() {
  @Volatile
  private var recorder: MediaRecorder? = null

  /** The next recording takes the place of the last. */
  private val file
    get() = File(appContext.cacheDirectory, "speech.ogg")

  override fun definition() = ModuleDefinition {
    Name("OpusRecorder")

    AsyncFunction("start") {
      start()
    }

    AsyncFunction("stop") {
      stop()
    }

    Function("level") {
      level()
    }

    OnDestroy {
      release()
    }
  }

  @Suppress("DEPRECATION")
  private fun start() {
    release()
    val next = MediaRecorder()
    recorder = next
    try {
      next.setAudioSource(MediaRecorder.AudioSource.MIC)
      next.setOutputFormat(OGG)
      next.setAudioEncoder(OPUS)
      next.setAudioSamplingRate(16000)
      next.setAudioChannels(1)
      next.setAudioEncodingBitRate(16)
      next.setOutputFile(file.path)
      next.prepare()
      next.start()
    } catch (error: Exception) {
      release()
      throw error
    }
  }

  /** The address of the recorded file. */
  private fun stop(): String {
    try {
      recorder?.stop()
    } finally {
      release()
    }
    return Uri.fromFile(file).toString()
  }

  private fun level(): Double {
    val amplitude = try {
      recorder?.maxAmplitude ?: 0
    } catch (_: IllegalStateException) {
      0
    }
    return if (amplitude > 0) 20 * log10(amplitude / 32767.0) else SILENCE
  }

  private fun release() {
    recorder?.release()
    recorder = null
  }
}
