/*
 * Shows one picture at a time in a frame of fixed proportions, with arrows and a row of dots to
 * move between them. The slider keeps only the index of the picture, and both kinds of buttons set
 * it. `Picture` decides for each address whether to draw the image or a message that it could not
 * be loaded.
 */
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ImageOff from 'lucide-react-native/icons/image-off';
import { useState } from 'react';
import { Image, View } from 'react-native';
import { chosenButton } from '@/platform/heard';
import { IconButton } from '@/ui/Button';
import { Press } from '@/ui/Press';
import { Colors, Radius, Shadow, Spacing, Tones } from '@/ui/tokens';
import { useBroken } from '@/ui/useBroken';
import { Words } from '@/ui/Words';

/** The pictures of a post, one at a time. */
export function NewsFeedImageSlider({ images }: { images: readonly string[] | null | undefined }) {
  // The index that was last chosen. It can be too high for the current list, so everything below
  // uses `at` instead.
  const [position, setPosition] = useState(0);
  // Covers null, undefined and an empty list, so `last` below is at least 0. The return must come
  // after `useState`, since hooks have to run in the same order on each render.
  if (!images?.length)
    return (
      <View style={{ padding: Spacing.base }}>
        <Words quiet centred>
          No images to display
        </Words>
      </View>
    );

  const last = images.length - 1;
  // After an edit the post may have fewer pictures, so the position may be behind the last one.
  const at = Math.min(position, last);
  return (
    <View style={{ width: '100%', maxWidth: 500, alignSelf: 'center', gap: Spacing.base }}>
      <View style={frame}>
        <Picture key={images[at]} uri={images[at] ?? ''} name={`Picture ${at + 1} of ${images.length}`} />
        {at > 0 ? (
          <IconButton
            label="Previous picture"
            icon={ChevronLeft}
            color={Colors.textOnPrimary}
            onPress={() => setPosition(at - 1)}
            style={{ ...arrow, left: Spacing.base }}
          />
        ) : null}
        {at < last ? (
          <IconButton
            label="Next picture"
            icon={ChevronRight}
            color={Colors.textOnPrimary}
            onPress={() => setPosition(at + 1)}
            style={{ ...arrow, right: Spacing.base }}
          />
        ) : null}
      </View>
      {last > 0 ? (
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' }}>
          {images.map((_, dot) => (
            <Press
              key={dot}
              role="button"
              aria-label={`Picture ${dot + 1}`}
              {...chosenButton(dot === at)}
              hitSlop={{ top: 10, bottom: 10 }}
              onPress={() => setPosition(dot)}
              style={{ padding: 8 }}
            >
              <View
                style={{
                  width: 8,
                  height: 8,
                  borderRadius: 4,
                  backgroundColor: dot === at ? Tones.blue.icon : '#d1d5db',
                }}
              />
            </Press>
          ))}
        </View>
      ) : null}
    </View>
  );
}

/**
 * The slider gives this a key made of the address, so another address starts with a fresh
 * component.
 */
function Picture({ uri, name }: { uri: string; name: string }) {
  const [isBroken, giveUp] = useBroken(uri);
  // A post's picture without a file arrives as an empty address and gets the message straight
  // away. Otherwise the message appears once the image reports an error.
  if (uri && !isBroken)
    return (
      <Image
        // Shrinks the pictures of older posts, which are as large as the camera took them.
        resizeMethod="resize"
        source={{ uri }}
        alt={name}
        resizeMode="cover"
        onError={giveUp}
        style={{ width: '100%', height: '100%' }}
      />
    );
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.sm }}>
      <ImageOff size={32} color={Colors.textTertiary} />
      <Words size="sm" quiet>
        This picture could not be loaded.
      </Words>
    </View>
  );
}

/**
 * The ratio fixes the height before a picture has loaded, so the card doesn't jump: 500 points
 * wide gives about 281 high. Hiding the overflow cuts the pictures to the rounded corners.
 */
const frame = {
  ...Shadow.sm,
  width: '100%',
  aspectRatio: 16 / 9,
  overflow: 'hidden',
  borderRadius: Radius.sm,
  backgroundColor: Colors.surfaceAlt,
} as const;
/**
 * `top` puts the upper edge at the middle of the frame, and the negative margin moves it up by 18
 * points, half of a button 36 points high. Each arrow adds its own `left` or `right`.
 */
const arrow = {
  position: 'absolute',
  top: '50%',
  marginTop: -18,
  borderRadius: Radius.full,
  backgroundColor: 'rgba(0, 0, 0, 0.3)',
} as const;
