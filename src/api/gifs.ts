import { config } from '@/core/config';

// The service for GIFs is another one than the team's: it must not get the team's token.

export interface FoundGif {
  url: string;
  width: number;
  height: number;
}

async function fetchGifs(path: string, query: Record<string, string> = {}): Promise<FoundGif[]> {
  const params = new URLSearchParams({ api_key: config.GIPHY_API_KEY, ...query }).toString();
  const response = await fetch(`${config.GIPHY_HOST}/v1/gifs/${path}?${params}`);
  if (!response.ok) throw new Error(`The GIF service answered ${response.status}`);
  const { data } = await response.json();
  if (!Array.isArray(data)) throw new Error('The answer has no list of GIFs');
  return data.flatMap(({ images }) => {
    const { url, width, height } = images?.downsized ?? {};
    // It writes sizes as text.
    return url && Number(width) > 0 && Number(height) > 0
      ? [{ url, width: Number(width), height: Number(height) }]
      : [];
  });
}

export const fetchTrendingGifs = () => fetchGifs('trending');
export const searchGifs = (q: string) => fetchGifs('search', { q });
