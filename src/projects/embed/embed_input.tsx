import { useState } from 'react';
import { TextField } from '@/ui/text_field';
import { getPlayerAddress, matchPartner, type EmbedPartnerRule } from './partners';

/** The page of an embed code; the last one when a frame names several. */
const FRAME = /<iframe.*src=['"]([^'"]+)['"]/;

/** The address to embed for what a user types or pastes: a link, or the code of a frame. */
export function parseValue(text: string, onPartnerMatch?: (rule: EmbedPartnerRule) => void): string {
  const link = FRAME.exec(text)?.[1]?.replaceAll('&amp;', '&') ?? text;
  const partner = matchPartner(link);
  if (!partner) return getPlayerAddress(link) ?? link;
  onPartnerMatch?.(partner);
  try {
    return partner.rewrite(partner.pattern.exec(link)!.slice(1), link);
  } catch {
    return link; // half typed, it can't be decoded yet
  }
}

interface EmbedInputProps {
  /** the text to begin with */
  value?: string;
  /** gets the address to embed */
  onChange: (address: string) => void;
  /** tells of the address only when the field is left */
  changeOnBlur?: boolean;
  onPartnerMatch?: (rule: EmbedPartnerRule) => void;
}

/** Takes the address of an outside page. It keeps showing what was typed. */
export function EmbedInput({ value = '', onChange, changeOnBlur, onPartnerMatch }: EmbedInputProps) {
  const [text, setText] = useState(value);
  const tell = (typed: string) => onChange(parseValue(typed, onPartnerMatch));
  return (
    <TextField
      size="large"
      multiline
      value={text}
      placeholder="Set URL"
      inputMode="url"
      autoCapitalize="none"
      autoCorrect={false}
      onChangeText={(typed) => {
        setText(typed);
        if (!changeOnBlur) tell(typed);
      }}
      onBlur={() => tell(text)}
    />
  );
}
