import { YOUTUBE_API } from '../deployment';
import { createNode } from '../dom/node';

interface YoutubePlayer {
  playVideo(): void;
}

interface YoutubeApi {
  Player: new (
    frame: HTMLIFrameElement,
    options: { events: { onStateChange(event: { data: number; target: YoutubePlayer }): void } },
  ) => YoutubePlayer;
}

interface YoutubePage extends Window {
  YT?: YoutubeApi;
  onYouTubeIframeAPIReady?: () => void;
}

const ENDED = 0;
const PAUSED = 2;

let api: Promise<YoutubeApi> | undefined;

/** Loads the player script once for the whole page, however many videos wait for it. */
function loadApi(): Promise<YoutubeApi> {
  return (api ??= new Promise((resolve) => {
    const page = window as YoutubePage;
    if (page.YT?.Player) return resolve(page.YT);
    const others = page.onYouTubeIframeAPIReady; // the page may wait for the script as well
    page.onYouTubeIframeAPIReady = () => {
      others?.();
      resolve(page.YT as YoutubeApi);
    };
    document.head.append(createNode('script', '', { src: YOUTUBE_API }));
  }));
}

/** Keeps a video playing: after its end when it repeats, and after a pause when it has no controls. */
export async function watchYoutubePlayer(
  frame: HTMLIFrameElement,
  { repeat, playerDisabled }: { repeat?: boolean; playerDisabled?: boolean },
): Promise<void> {
  const { Player } = await loadApi();
  if (!frame.isConnected) return; // the visitor has gone on
  new Player(frame, {
    events: {
      onStateChange: ({ data, target }) => {
        if ((repeat && data === ENDED) || (playerDisabled && data === PAUSED)) target.playVideo();
      },
    },
  });
}
