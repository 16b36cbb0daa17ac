// The app's icons, each under the name of its use. Each drawing is imported by itself: the library's index would
// put all of its thousands into the bundle.

import type { LucideIconData } from 'lucide-react-native';
import { __iconData as Activity } from 'lucide-react-native/icons/activity';
import { __iconData as AlarmClock } from 'lucide-react-native/icons/alarm-clock';
import { __iconData as Archive } from 'lucide-react-native/icons/archive';
import { __iconData as ArrowLeft } from 'lucide-react-native/icons/arrow-left';
import { __iconData as Banknote } from 'lucide-react-native/icons/banknote';
import { __iconData as Bell } from 'lucide-react-native/icons/bell';
import { __iconData as Bold } from 'lucide-react-native/icons/letter-b';
import { __iconData as BellOff } from 'lucide-react-native/icons/bell-off';
import { __iconData as Calculator } from 'lucide-react-native/icons/calculator';
import { __iconData as Calendar } from 'lucide-react-native/icons/calendar';
import { __iconData as ChartGantt } from 'lucide-react-native/icons/chart-gantt';
import { __iconData as Check } from 'lucide-react-native/icons/check';
import { __iconData as CheckCheck } from 'lucide-react-native/icons/check-check';
import { __iconData as ChevronDown } from 'lucide-react-native/icons/chevron-down';
import { __iconData as ChevronLeft } from 'lucide-react-native/icons/chevron-left';
import { __iconData as ChevronRight } from 'lucide-react-native/icons/chevron-right';
import { __iconData as ChevronUp } from 'lucide-react-native/icons/chevron-up';
import { __iconData as CircleCheck } from 'lucide-react-native/icons/circle-check';
import { __iconData as CircleQuestionMark } from 'lucide-react-native/icons/circle-question-mark';
import { __iconData as CircleX } from 'lucide-react-native/icons/circle-x';
import { __iconData as Clock } from 'lucide-react-native/icons/clock';
import { __iconData as DollarSign } from 'lucide-react-native/icons/dollar-sign';
import { __iconData as Ellipsis } from 'lucide-react-native/icons/ellipsis';
import { __iconData as EllipsisVertical } from 'lucide-react-native/icons/ellipsis-vertical';
import { __iconData as ExternalLink } from 'lucide-react-native/icons/external-link';
import { __iconData as Eye } from 'lucide-react-native/icons/eye';
import { __iconData as EyeOff } from 'lucide-react-native/icons/eye-off';
import { __iconData as File } from 'lucide-react-native/icons/file';
import { __iconData as FileSpreadsheet } from 'lucide-react-native/icons/file-spreadsheet';
import { __iconData as FileText } from 'lucide-react-native/icons/file-text';
import { __iconData as Flag } from 'lucide-react-native/icons/flag';
import { __iconData as Folder } from 'lucide-react-native/icons/folder';
import { __iconData as FolderKanban } from 'lucide-react-native/icons/folder-kanban';
import { __iconData as Hash } from 'lucide-react-native/icons/hash';
import { __iconData as Heading1 } from 'lucide-react-native/icons/heading-1';
import { __iconData as Heading2 } from 'lucide-react-native/icons/heading-2';
import { __iconData as Heading3 } from 'lucide-react-native/icons/heading-3';
import { __iconData as Image } from 'lucide-react-native/icons/image';
import { __iconData as ImagePlay } from 'lucide-react-native/icons/image-play';
import { __iconData as Inbox } from 'lucide-react-native/icons/inbox';
import { __iconData as Info } from 'lucide-react-native/icons/info';
import { __iconData as Italic } from 'lucide-react-native/icons/italic';
import { __iconData as Layers } from 'lucide-react-native/icons/layers';
import { __iconData as LayoutDashboard } from 'lucide-react-native/icons/layout-dashboard';
import { __iconData as Link } from 'lucide-react-native/icons/link';
import { __iconData as List } from 'lucide-react-native/icons/list';
import { __iconData as ListChecks } from 'lucide-react-native/icons/list-checks';
import { __iconData as ListFilter } from 'lucide-react-native/icons/list-filter';
import { __iconData as ListOrdered } from 'lucide-react-native/icons/list-ordered';
import { __iconData as ListTree } from 'lucide-react-native/icons/list-tree';
import { __iconData as Lock } from 'lucide-react-native/icons/lock';
import { __iconData as LogOut } from 'lucide-react-native/icons/log-out';
import { __iconData as Mail } from 'lucide-react-native/icons/mail';
import { __iconData as MapPin } from 'lucide-react-native/icons/map-pin';
import { __iconData as Menu } from 'lucide-react-native/icons/menu';
import { __iconData as MessageCircle } from 'lucide-react-native/icons/message-circle';
import { __iconData as MessageSquare } from 'lucide-react-native/icons/message-square';
import { __iconData as Mic } from 'lucide-react-native/icons/mic';
import { __iconData as Minus } from 'lucide-react-native/icons/minus';
import { __iconData as Paperclip } from 'lucide-react-native/icons/paperclip';
import { __iconData as Pause } from 'lucide-react-native/icons/pause';
import { __iconData as Pencil } from 'lucide-react-native/icons/pencil';
import { __iconData as Phone } from 'lucide-react-native/icons/phone';
import { __iconData as Pin } from 'lucide-react-native/icons/pin';
import { __iconData as Play } from 'lucide-react-native/icons/play';
import { __iconData as Plus } from 'lucide-react-native/icons/plus';
import { __iconData as Presentation } from 'lucide-react-native/icons/presentation';
import { __iconData as Repeat } from 'lucide-react-native/icons/repeat';
import { __iconData as Search } from 'lucide-react-native/icons/search';
import { __iconData as Send } from 'lucide-react-native/icons/send';
import { __iconData as Share2 } from 'lucide-react-native/icons/share-2';
import { __iconData as SlidersHorizontal } from 'lucide-react-native/icons/sliders-horizontal';
import { __iconData as Square } from 'lucide-react-native/icons/square';
import { __iconData as SquareCheck } from 'lucide-react-native/icons/square-check';
import { __iconData as SquareChevronDown } from 'lucide-react-native/icons/square-chevron-down';
import { __iconData as SquareKanban } from 'lucide-react-native/icons/square-kanban';
import { __iconData as Star } from 'lucide-react-native/icons/star';
import { __iconData as Strikethrough } from 'lucide-react-native/icons/strikethrough';
import { __iconData as Sun } from 'lucide-react-native/icons/sun';
import { __iconData as Table } from 'lucide-react-native/icons/table';
import { __iconData as Tag } from 'lucide-react-native/icons/tag';
import { __iconData as TextQuote } from 'lucide-react-native/icons/text-quote';
import { __iconData as Timer } from 'lucide-react-native/icons/timer';
import { __iconData as Trash2 } from 'lucide-react-native/icons/trash';
import { __iconData as TriangleAlert } from 'lucide-react-native/icons/triangle-exclamation-point';
import { __iconData as Type } from 'lucide-react-native/icons/type';
import { __iconData as Underline } from 'lucide-react-native/icons/underline';
import { __iconData as Unlink } from 'lucide-react-native/icons/link-broken';
import { __iconData as User } from 'lucide-react-native/icons/user';
import { __iconData as UserCheck } from 'lucide-react-native/icons/user-check';
import { __iconData as UserPlus } from 'lucide-react-native/icons/user-plus';
import { __iconData as Users } from 'lucide-react-native/icons/users';
import { __iconData as Video } from 'lucide-react-native/icons/video';
import { __iconData as Workflow } from 'lucide-react-native/icons/workflow';
import { __iconData as X } from 'lucide-react-native/icons/x';
import { Children, cloneElement, isValidElement, type ReactElement, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useTheme } from '@/core/theme';
import { LineDrawing } from './line_drawing';

export interface IconProps {
  color?: string;
  size?: number;
  style?: StyleProp<ViewStyle>;
  /** fills the shape with its colour, for a mark that is set */
  filled?: boolean;
}

/** What `Icon` hands to each drawing inside it. */
export interface DrawingProps {
  color?: string;
  style?: StyleProp<ViewStyle>;
  /** the icon's size times the factor: a drawing asks for its width and its height */
  getSize?: (factor: number) => number;
}

/** The base of drawn icons: gives the drawings inside it their colour, style and size. */
export function Icon({ color, size = 16, style, children }: IconProps & { children?: ReactNode }) {
  const theme = useTheme();
  const props: DrawingProps = {
    color: color ?? theme['text-basic-color'],
    style,
    getSize: (factor) => size * factor,
  };
  return Children.map(children, (drawing) =>
    isValidElement(drawing) ? cloneElement(drawing as ReactElement<DrawingProps>, props) : drawing,
  );
}

/** An icon's shapes as one path. Lists show hundreds of icons, and each shape of its own would cost as much. */
function toPath({ node }: LucideIconData): string {
  const paths = node.map(([shape, attributes]) => {
    const { d, points, cx, cy, r, x = 0, y = 0, width, height, x1, y1, x2, y2 } = attributes as any;
    if (shape === 'path') return d;
    if (shape === 'line') return `M${x1} ${y1}L${x2} ${y2}`;
    if (shape === 'polyline') return `M${points}`;
    if (shape === 'circle') return `M${cx - r} ${cy}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;
    const { rx = 0 } = attributes as any;
    const corner = (right: number, down: number) => `a${rx} ${rx} 0 0 1 ${right * rx} ${down * rx}`;
    const [across, down] = [width - 2 * rx, height - 2 * rx];
    return `M${+x + +rx} ${y}h${across}${corner(1, 1)}v${down}${corner(-1, 1)}h${-across}${corner(-1, -1)}v${-down}${corner(1, -1)}z`;
  });
  return paths.join('M0 0'); // a path may begin with a relative move
}

/** The same at every size. */
const LINE_WIDTH = 1.6;

function named(icon: LucideIconData) {
  const path = toPath(icon);
  return function NamedIcon({ color, size, style, filled, getSize }: IconProps & DrawingProps) {
    const theme = useTheme();
    const side = getSize ? getSize(1) : (size ?? 16);
    return (
      <LineDrawing
        path={path}
        size={side}
        strokeWidth={(LINE_WIDTH * 24) / side}
        color={color ?? theme['text-basic-color']}
        filled={filled}
        style={style}
      />
    );
  };
}

export const MenuIcon = named(Menu);
export const MoreIcon = named(Ellipsis);
export const MoreVerticalIcon = named(EllipsisVertical);
export const CloseIcon = named(X);
export const BackIcon = named(ArrowLeft);
export const LeftIcon = named(ChevronLeft);
export const RightIcon = named(ChevronRight);
export const UpIcon = named(ChevronUp);
export const DownIcon = named(ChevronDown);
export const PlusIcon = named(Plus);
export const SearchIcon = named(Search);
export const FilterIcon = named(ListFilter);
export const SettingsIcon = named(SlidersHorizontal);
export const GroupByIcon = named(Layers);
export const CheckIcon = named(Check);
export const DoubleCheckIcon = named(CheckCheck);
export const CheckCircleIcon = named(CircleCheck);
export const RemoveIcon = named(CircleX);
export const TrashIcon = named(Trash2);
export const EditIcon = named(Pencil);
export const ArchiveIcon = named(Archive);
export const LockIcon = named(Lock);
export const StarIcon = named(Star);
export const PinIcon = named(Pin);
export const EmptyIcon = named(Inbox);
export const InfoIcon = named(Info);
export const WarningIcon = named(TriangleAlert);
export const HelpIcon = named(CircleQuestionMark);
export const LogoutIcon = named(LogOut);
export const NotificationIcon = named(Bell);
export const MutedIcon = named(BellOff);
export const ActivityIcon = named(Activity);
export const DashboardIcon = named(LayoutDashboard);
export const ProjectIcon = named(FolderKanban);
export const RoadmapIcon = named(ChartGantt);
export const MilestoneIcon = named(Flag);
export const BoardIcon = named(SquareKanban);
export const ListIcon = named(List);
export const ChecklistIcon = named(ListChecks);
export const TaskIcon = named(SquareCheck);
export const SubtaskIcon = named(ListTree);
export const DependencyIcon = named(Workflow);
export const LabelIcon = named(Tag);
export const CalendarIcon = named(Calendar);
export const ClockIcon = named(Clock);
export const ReminderIcon = named(AlarmClock);
export const RepeatIcon = named(Repeat);
export const StopwatchIcon = named(Timer);
export const PlayIcon = named(Play);
export const PauseIcon = named(Pause);
export const StopIcon = named(Square);
export const UserIcon = named(User);
export const MyWorkIcon = named(UserCheck);
export const PeopleIcon = named(Users);
export const InviteIcon = named(UserPlus);
export const ChatIcon = named(MessageCircle);
export const CommentsIcon = named(MessageSquare);
export const SendIcon = named(Send);
export const AttachIcon = named(Paperclip);
export const ImageIcon = named(Image);
export const GifIcon = named(ImagePlay);
export const MicrophoneIcon = named(Mic);
export const VideoIcon = named(Video);
export const FolderIcon = named(Folder);
export const FileIcon = named(File);
export const DocIcon = named(FileText);
export const SheetIcon = named(FileSpreadsheet);
export const PresentationIcon = named(Presentation);
export const ShareIcon = named(Share2);
export const OpenOutsideIcon = named(ExternalLink);
export const LinkIcon = named(Link);
export const UnlinkIcon = named(Unlink);
export const ShowIcon = named(Eye);
export const HideIcon = named(EyeOff);
export const SunIcon = named(Sun);
export const TextIcon = named(Type);
export const NumberIcon = named(Hash);
export const DropdownIcon = named(SquareChevronDown);
export const CalculatorIcon = named(Calculator);
export const MoneyIcon = named(Banknote);
export const PriceIcon = named(DollarSign);
export const PhoneIcon = named(Phone);
export const MailIcon = named(Mail);
export const LocationIcon = named(MapPin);

type Part = [color: string, path: string];

// The marks of outside accounts keep their owners' colours.
function mark(parts: Part[]) {
  return function Mark({ size = 16, style, getSize }: IconProps & DrawingProps) {
    const side = getSize ? getSize(1) : size;
    return (
      <Svg width={side} height={side} viewBox="0 0 24 24" style={style}>
        {parts.map(([color, path]) => (
          <Path key={color} fill={color} d={path} />
        ))}
      </Svg>
    );
  };
}

export const GoogleIcon = mark([
  [
    '#4285F4',
    'M22.56 12.25c0-.78-.07-1.53-.2-2.25H12v4.26h5.92a5.06 5.06 0 0 1-2.21 3.31v2.77h3.57c2.08-1.92 3.28-4.74 3.28-8.09z',
  ],
  [
    '#34A853',
    'M12 23c2.97 0 5.46-.98 7.28-2.66l-3.57-2.77c-.98.66-2.23 1.06-3.71 1.06-2.86 0-5.29-1.93-6.16-4.53H2.18v2.84C3.99 20.53 7.7 23 12 23z',
  ],
  ['#FBBC05', 'M5.84 14.1a6.6 6.6 0 0 1 0-4.2V7.07H2.18a11 11 0 0 0 0 9.86z'],
  [
    '#EA4335',
    'M12 5.38c1.62 0 3.06.56 4.21 1.64l3.15-3.15C17.45 2.09 14.97 1 12 1 7.7 1 3.99 3.47 2.18 7.07l3.66 2.84C6.71 7.3 9.14 5.38 12 5.38z',
  ],
]);

export const MicrosoftIcon = mark([
  ['#F25022', 'M2 2h9.5v9.5H2z'],
  ['#7FBA00', 'M12.5 2H22v9.5h-9.5z'],
  ['#00A4EF', 'M2 12.5h9.5V22H2z'],
  ['#FFB900', 'M12.5 12.5H22V22h-9.5z'],
]);

// What a text can be made
export const HeadingOneIcon = named(Heading1);
export const HeadingTwoIcon = named(Heading2);
export const HeadingThreeIcon = named(Heading3);
export const LineSeparatorIcon = named(Minus);
export const BoldIcon = named(Bold);
export const ItalicIcon = named(Italic);
export const UnderlineIcon = named(Underline);
export const StrikethroughIcon = named(Strikethrough);
export const TableIcon = named(Table);
export const OrderedListIcon = named(ListOrdered);
export const QuoteIcon = named(TextQuote);
