// Shows all recordings as pictures, and plays them.

/** Decodes a recording, draws its wave under its spectrum, and writes its figures below. */
async function draw(figure: HTMLElement): Promise<void> {
  const sound = figure.querySelector('audio')!;
  const canvas = figure.querySelector('canvas')!;
  const bytes = await (await fetch(sound.src)).arrayBuffer();
  const buffer = await new OfflineAudioContext(1, 1, 44100).decodeAudioData(bytes);
  const samples = buffer.getChannelData(0);
  const pen = canvas.getContext('2d')!;
  const { width } = canvas;
  const height = canvas.height * 0.7;
  const middle = canvas.height * 0.86;
  const reach = canvas.height * 0.26;

  // Pitches from 100 Hz to 12 kHz, one for each line of the picture. All octaves are equally tall.
  const window = 1024;
  const step = 3;
  for (let x = 0; x < width; x += step) {
    const from = Math.floor((x / width) * (samples.length - window));
    for (let y = 0; y < height; y += step) {
      const turn = (2 * Math.PI * 100 * 120 ** (1 - y / height)) / buffer.sampleRate;
      let [last, older] = [0, 0];
      for (let index = 0; index < window; index++) {
        const bell = 0.5 - 0.5 * Math.cos((2 * Math.PI * index) / window);
        const next = (samples[from + index] ?? 0) * bell + 2 * Math.cos(turn) * last - older;
        older = last;
        last = next;
      }
      const power = last * last + older * older - 2 * Math.cos(turn) * last * older;
      const strength = Math.min(1, Math.max(0, (10 * Math.log10(power + 1e-9) + 20) / 65));
      pen.fillStyle = `rgb(23 143 143 / ${strength})`;
      pen.fillRect(x, y, step, step);
    }
  }

  pen.fillStyle = '#ff8d68';
  let peak = 0;
  for (let x = 0; x < width; x++) {
    const part = samples.subarray((x / width) * samples.length, ((x + 1) / width) * samples.length);
    const most = part.reduce((top, sample) => Math.max(top, Math.abs(sample)), 0);
    peak = Math.max(peak, most);
    pen.fillRect(x, middle - (reach * most) / 2, 1, Math.max(1, reach * most));
  }
  figure.querySelector('small')!.textContent = `${buffer.duration.toFixed(2)} s, peak ${peak.toFixed(2)}`;
}

const recordings = Object.keys(import.meta.glob('/public/audio/*.mp3'));
document.body.innerHTML = `<style>
body{margin:10px;display:flex;flex-wrap:wrap;gap:6px;font:12px sans-serif;color:#36574f;background:#fff9ec}
figure{margin:0;width:240px} canvas{float:none;background:#fff;border-radius:8px;margin-top:3px}
button{border:0;border-radius:50%;width:24px;height:24px;color:#fff;background:#178f8f}
</style>`;
const figures = recordings.map(path => {
  const name = path.replace(/.*\/|\.mp3/g, '');
  const figure = document.createElement('figure');
  figure.innerHTML = `<button>▶</button> <b>${name}</b> <small></small>
    <canvas width="240" height="96"></canvas>
    <audio src="/audio/${name}.mp3" ${/^(music|ambience)-/.test(name) ? 'loop' : ''}></audio>`;
  const sound = figure.querySelector('audio')!;
  figure.querySelector('button')!.onclick = () => {
    if (sound.paused) return sound.play();
    sound.pause();
    sound.currentTime = 0;
  };
  document.body.append(figure);
  return figure;
});
await Promise.all(figures.map(draw));
document.title = `${recordings.length} recordings`;
