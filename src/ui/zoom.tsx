import { Image } from 'expo-image';
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View, type LayoutRectangle } from 'react-native';
import { ResumableZoom } from 'react-native-zoom-toolkit';
import { Failed } from './failed';

interface ZoomableImageProps {
  uri: string;
  /** shown until the picture has come */
  thumbnail?: string | null;
  /** what it shows, for screen readers */
  label?: string;
}

type Size = Pick<LayoutRectangle, 'width' | 'height'>;

/** As large as the place allows, so that only the picture itself can be moved, not the space around it. */
function fit(image: Size, place: Size): Size {
  const scale = Math.min(place.width / image.width, place.height / image.height);
  return { width: image.width * scale, height: image.height * scale };
}

/** A picture that fills its place and can be enlarged: with two fingers, a double tap or a double click. */
export function ZoomableImage({ uri, thumbnail, label }: ZoomableImageProps) {
  const [place, setPlace] = useState<Size>();
  const [image, setImage] = useState<Size>();
  const [failures, setFailures] = useState(0);
  const [hasFailed, setFailed] = useState(false);
  if (hasFailed) {
    const tryAgain = () => {
      setFailures(failures + 1);
      setFailed(false);
    };
    return <Failed text="This picture could not be loaded." tryAgain={tryAgain} />;
  }
  return (
    <View style={styles.place} onLayout={({ nativeEvent }) => setPlace(nativeEvent.layout)}>
      {place && (
        <ResumableZoom maxScale={4}>
          <Image
            key={failures}
            source={uri}
            placeholder={thumbnail}
            placeholderContentFit="contain"
            contentFit="contain"
            accessibilityLabel={label}
            onLoad={({ source }) => source.width > 0 && setImage(source)}
            onError={() => setFailed(true)}
            style={image ? fit(image, place) : place}
          />
        </ResumableZoom>
      )}
      {!image && <ActivityIndicator size="large" style={[StyleSheet.absoluteFill, styles.untouchable]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, minHeight: 0, overflow: 'hidden', alignItems: 'center', justifyContent: 'center' },
  untouchable: { pointerEvents: 'none' },
});
