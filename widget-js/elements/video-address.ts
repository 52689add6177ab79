interface VideoService {
  /** the links by which its videos are known: a video's id follows */
  starts: string[];
  /** the player's address, to which the id comes */
  player: string;
}

const YOUTUBE: VideoService = {
  starts: ['www.youtube.com/watch?v=', 'www.youtube.com/embed/', 'www.youtu.be/'],
  player: 'https://www.youtube.com/embed/',
};
const VIMEO: VideoService = {
  starts: ['www.vimeo.com/', 'www.player.vimeo.com/video/'],
  player: 'https://player.vimeo.com/video/',
};

export function isYoutube(link: string): boolean {
  return /youtube\.com|youtu\.be/.test(link);
}

function isVimeo(link: string): boolean {
  return link.includes('vimeo.com');
}

/** The player's address for a link to a video; nothing for other services. */
export function playerAddress(link: string): string | undefined {
  const service = isYoutube(link) ? YOUTUBE : isVimeo(link) ? VIMEO : undefined;
  return service && service.player + videoId(link, service.starts);
}

/** Links come with or without "https://" and "www." */
function videoId(link: string, starts: readonly string[]): string {
  const forms = starts.flatMap((start) => {
    const bare = start.slice('www.'.length);
    return [`https://${start}`, `https://${bare}`, start, bare];
  });
  const form = forms.find((start) => link.startsWith(start) && link.length > start.length);
  return form ? link.slice(form.length).split(/[#?&]/)[0] : '';
}
