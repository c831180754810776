// All of the client's own pictures, by file name. To add one, choose an icon and a colour here.
// `tests/picture-sheet.ts` shows what all pictures look like.
import * as Icon from 'lucide-static'
import {
  blue,
  coral,
  faint,
  green,
  grey,
  iconAt,
  indigo,
  ink,
  orange,
  pale,
  picture,
  red,
  slate,
  teal,
  text,
  white,
} from './draw'
import { lettering, morvaLogo, phonePen, voyoLogo, yen } from './marks'
import * as scenes from './scenes'
import {
  airlineLogo,
  appIcon,
  arrow,
  badge,
  bar,
  countdownDigits,
  directionBadges,
  disc,
  dot,
  flightHead,
  flightLine,
  flightPlane,
  icon,
  invoiceHeading,
  pair,
  personPlaceholder,
  radio,
  ribbon,
  ring,
  spot,
  stateIcon,
  stateIconOnColour,
  ticked,
  tile,
  toggleSwitch,
  underline,
  type ColouredIcon,
} from './shapes'

/**
 * The blue of the pictures for one direction of a flight: the plane, the line and the arrow head
 * in `flight.png`, `fly_line.png` and `fly_arrow.png` take it. These stand beside each other as
 * parts of one drawing, so they need the same value. It is separate from `blue`, so a change to
 * the shared palette leaves them as they are.
 */
const sky = '#82d3f1'
/**
 * The counterpart of `sky` for the same three shapes, in the files whose names end in `_red`.
 * `female.png` takes it too, so a new value here also recolours that icon, which has nothing to do
 * with flights.
 */
const pink = '#f19ec2'
/**
 * Colour pairs for `pair`, in the order of its two file names: first the plain state, then the
 * selected one. With `flow_loan` and `flow_loan_selected`, grey belongs to the first and blue to
 * the second; swapping them would show the wrong tab as chosen. The written type keeps the length
 * of two, as TypeScript would otherwise infer `string[]`. The `flow_` and `order_` tabs use this
 * pair.
 */
const greyAndBlue: [string, string] = [grey, blue]
/**
 * The same order, plain before selected, for the buttons that filter and sort a list. The plain
 * state is `pale` here, as in `hotel_money.png` and `hotel_order.png`, which repeat two of these
 * icons at the same size without a selected form. Whoever changes the plain colour has to change
 * those two as well.
 */
const paleAndBlue: [string, string] = [pale, blue]
/**
 * For the three `Tab_` pairs. Here both states are blue, and the selected one is the darker:
 * `#00a9ff` is plain, `#004f94` is selected. Both are literals, so neither follows a change to
 * `blue`.
 */
const mainTabs: [string, string] = ['#00a9ff', '#004f94']

/**
 * From here on, each subject gets one icon and one colour, so that it looks alike wherever it
 * appears: `disc`, `tile` and `spot` all take such a tuple. This one is in four discs, the 144
 * tile `business_plane.png` and the spot `fly.png`. The tab pair `order_fly` names `Icon.Plane`
 * itself, because its colour depends on the state, so a new icon must be set there too.
 */
const flight: ColouredIcon = [Icon.Plane, blue]
/**
 * Besides the pictures with "hotel" in their names, `icon_fee.png` is drawn from this tuple, so a
 * change here shows there as well. The `order_hotel` tabs and the small `index_hotel_icon.png`
 * name `Icon.BedDouble` themselves and don't follow.
 */
const hotel: ColouredIcon = [Icon.BedDouble, orange]
/**
 * Used for discs of 72 and 48 and for the tile `business_meal.png`. The `order_meal` tabs take the
 * icon directly, in grey and blue.
 */
const meal: ColouredIcon = [Icon.Utensils, coral]
/**
 * Used for `consume_train.png` and `train.png`. `train_icon.png` is not made from it, in spite of
 * its name: that one has a graduation cap in green.
 */
const train: ColouredIcon = [Icon.TrainFront, teal]
/**
 * Behind three names that differ: `consume_traffic.png`, `business_car.png` and `taxi.png`.
 * `consume_usecar.png` has the same green but another icon, `Icon.CarFront`, so the two cost kinds
 * can be told apart by shape only.
 */
const taxi: ColouredIcon = [Icon.CarTaxiFront, green]
/**
 * All three pictures made from it are discs of 72, so they come out the same: `consume_safe.png`,
 * `mine_insurance.png` and `manager_insurance.png`. The shield in the `order_ins` tabs and in
 * `vip_icon.png` is set separately.
 */
const insurance: ColouredIcon = [Icon.ShieldCheck, indigo]
/**
 * For `consume_change.png` and `manager_change.png`. The file `change.png` is something else, a
 * plain blue icon with two arrows, and `status_change.png` has its own icon and colour too.
 */
const change: ColouredIcon = [Icon.TicketX, slate]
/**
 * Has the same indigo as `insurance` and `matter`, so the icon alone tells these subjects apart.
 * It is drawn in all three forms: as discs, as the tile `manager_trip.png` and as the spot
 * `s_ccsq.png`.
 */
const trip: ColouredIcon = [Icon.Luggage, indigo]
/**
 * Three names give the very same tile of 120: `manager_expense.png`, `apply.png` and `bx.png`. To
 * make one of them look different, give that entry its own tuple instead of changing this one,
 * which would also alter two discs and the spot `s_sq.png`.
 */
const reimbursement: ColouredIcon = [Icon.ReceiptJapaneseYen, blue]
/**
 * Here too, three names share one tile of 120: `manager_loan.png`, `loan.png` and
 * `loan-apply.png`. The orange is that of `hotel` as well, and `loanQuery` repeats it.
 */
const loan: ColouredIcon = [Icon.HandCoins, orange]
/**
 * Only `repay-search.png` uses it. It stands here with the others so that all subjects and their
 * colours can be compared in one place.
 */
const repayment: ColouredIcon = [Icon.BanknoteArrowUp, teal]
/**
 * For the tile `bill.png` and the spot `s_fp.png`. The lists of the personal centre show the same
 * scroll in blue, as `mine_list_bill.png` and `icon_settings_bill.png`, and set it themselves.
 */
const invoice: ColouredIcon = [Icon.ScrollText, green]
/**
 * For `manager_customHistory.png` as a tile and `s_xf.png` as a spot.
 */
const records: ColouredIcon = [Icon.NotebookText, teal]
/**
 * For `manager_approve.png` and `s_spgl.png`. The stamp also marks a step of an approval, in
 * `approval_normal.png` and `approval_focus.png`, but there the colour says whether the step is
 * lit, so those entries don't use this coral.
 */
const approval: ColouredIcon = [Icon.Stamp, coral]
/**
 * Only the tile `matter.png` uses it. The same icon in `faint` and `blue` is the first step of an
 * approval, `apply_normal.png` and `apply_focus.png`.
 */
const matter: ColouredIcon = [Icon.FilePen, indigo]
/**
 * Only `mine_fee.png` uses it, as a disc. The blue gauges `mine_list_custom.png` and
 * `icon_setting_travel.png` are set on their own.
 */
const quota: ColouredIcon = [Icon.Gauge, coral]
/**
 * The three queries share one icon, and only the colour tells them apart. Each repeats the colour
 * of its subject: indigo as in `trip`, blue as in `reimbursement`, orange as in `loan`. The
 * colours are written out again and not read from those tuples, so a subject that gets a new
 * colour needs it here too.
 */
const tripQuery: ColouredIcon = [Icon.FileSearch, indigo]
/**
 * For `ex-search.png` as a tile and `s_bx.png` as a spot.
 */
const reimbursementQuery: ColouredIcon = [Icon.FileSearch, blue]
/**
 * For `loan-search.png` as a tile and `s_jk.png` as a spot.
 */
const loanQuery: ColouredIcon = [Icon.FileSearch, orange]

const pictures: Record<string, string> = {
  // Title bars
  'top-back.png': icon(Icon.ChevronLeft, ink, 44, { iconSize: 54 }),
  'top_back.png': icon(Icon.ChevronLeft, ink, 44, { iconSize: 54 }),
  'top-back-blue.png': icon(Icon.ChevronLeft, blue, 44, { iconSize: 54 }),
  'top-back_white.png': icon(Icon.ChevronLeft, white, 44, { iconSize: 54 }),
  'top-camera.png': icon(Icon.Camera, ink, 48),
  'plus-bill-black.png': icon(Icon.Plus, ink, 48),
  'top_add.png': icon(Icon.Plus, ink, 44, { iconSize: 48 }),
  'top_delete.png': icon(Icon.Trash2, ink, 44, { iconSize: 40 }),
  'top_selected.png': icon(Icon.Funnel, ink, 44, { iconSize: 40 }),
  'top_sort.png': icon(Icon.ArrowUpDown, blue, 44, { iconSize: 40 }),

  // Arrows
  'icon_back.png': arrow(Icon.ChevronRight, pale, 44),
  'list_back.png': arrow(Icon.ChevronRight, pale, 44),
  'back.png': arrow(Icon.ChevronRight, pale, 30),
  'left-back.png': arrow(Icon.ChevronRight, pale, 30),
  'grey_arrow.png': icon(Icon.ChevronRight, pale, [12, 20], { iconSize: 34 }),
  'red_arrow.png': arrow(Icon.ChevronRight, red, 44),
  'left_color_color.png': arrow(Icon.ChevronRight, blue, [14, 24]),
  'fly_down.png': arrow(Icon.ChevronDown, pale, [24, 14]),
  'fly_up.png': arrow(Icon.ChevronUp, pale, [24, 14]),
  'down.png': arrow(Icon.ChevronDown, pale, [24, 14]),
  'up.png': arrow(Icon.ChevronUp, pale, [24, 14]),
  'arrow_up.png': arrow(Icon.ChevronUp, pale, [24, 14]),
  'blue_down.png': arrow(Icon.ChevronDown, blue, [24, 14]),
  'blue_up.png': arrow(Icon.ChevronUp, blue, [24, 14]),
  'main_arrow.png': arrow(Icon.ChevronDown, grey, [24, 14]),
  'main_arrow_w.png': arrow(Icon.ChevronDown, white, [24, 14]),
  'pull_down.png': arrow(Icon.ChevronDown, blue, [24, 14]),
  'airport_arrow.png': icon(Icon.CornerDownRight, pale, 30),

  // Add, remove, close, search
  'icon_add.png': icon(Icon.Plus, blue, 44),
  'add.png': icon(Icon.Plus, blue, 40),
  'subtract.png': icon(Icon.Minus, blue, 40),
  'plus-bill.png': icon(Icon.Plus, white, 44),
  'plus_trip.png': icon(Icon.Plus, blue, 44),
  'plus_grey.png': icon(Icon.Plus, pale, 72, { iconSize: 88 }),
  'plus.png': icon(Icon.Plus, pale, 72, { iconSize: 88 }),
  'minus.png': icon(Icon.Minus, pale, 72, { iconSize: 88 }),
  'icon_close.png': icon(Icon.X, grey, 32, { iconSize: 51 }),
  'icon_hotel_close.png': icon(Icon.X, pale, 16, { iconSize: 26 }),
  'user_close.png': icon(Icon.X, grey, 26, { iconSize: 34 }),
  'close.png': badge([Icon.X, '#8d96a3'], 36),
  'delete.png': badge([Icon.X, red], 50, white),
  'fly_delete.png': icon(Icon.Trash2, pale, 24, { iconSize: 26 }),
  'card_close.png': scenes.closeRing(90),
  'banner_tip_close.png': scenes.closeRing(112),
  'search.png': icon(Icon.Search, pale, 26, { iconSize: 28 }),

  // Check boxes, radio buttons and switches
  'check_normal.png': ring(40, faint),
  'fly_uncheck.png': ring(40, faint),
  'fly_filter_check_normal.png': ring(40, faint),
  'item_checked.png': ticked(40, blue),
  'fly_checked.png': ticked(40, blue),
  'icon_delete.png': ring(44, faint),
  'icon_delete_selected.png': ticked(44, red),
  'linkman_over_unchecked.png': ring(50, red),
  'linkman_over_checked.png': ticked(50, red),
  'linkman_over_prof.png': icon(Icon.CircleAlert, red, 28, { iconSize: 31 }),
  'uncheck.png': ring(50, white, 'rgba(0,0,0,.25)'),
  'checked.png': ticked(50, blue, white),
  'radio_normal.png': ring(40, faint),
  'radio_check.png': radio(40, blue),
  'redio_check_no.png': ring(40, faint),
  'redio_check_yes.png': radio(40, blue),
  'unselect.png': ring(24, faint),
  'select.png': radio(24, blue),
  'icon_fly_check.png': icon(Icon.Check, blue, [32, 22], { iconSize: 42 }),
  'fly_check.png': icon(Icon.Check, white, [26, 18], { iconSize: 34 }),
  'fly-check.png': icon(Icon.Check, blue, 20, { iconSize: 26 }),
  'switch_normal.png': toggleSwitch('#dfe3e8', 28),
  'switch_checked.png': toggleSwitch(blue, 68),

  // Tabs
  ...pair(['Tab_business_unselect', 'Tab_business_select'], Icon.Briefcase, 66, mainTabs, 50),
  ...pair(['Tab_manager_unselect', 'Tab_manager_select'], Icon.LayoutGrid, 66, mainTabs, 50),
  ...pair(['Tab_mine_unselect', 'Tab_mine_select'], Icon.UserRound, 66, mainTabs, 50),
  'main.png': icon(Icon.House, white, 66, { iconSize: 48 }),
  'expense.png': icon(Icon.ReceiptJapaneseYen, white, 66, { iconSize: 48 }),
  'appr.png': icon(Icon.Stamp, white, 66, { iconSize: 48 }),
  'msg.png': icon(Icon.MessageSquareText, white, 66, { iconSize: 48 }),
  'my.png': icon(Icon.UserRound, white, 66, { iconSize: 48 }),
  ...pair(['flow_loan', 'flow_loan_selected'], Icon.HandCoins, 38, greyAndBlue),
  ...pair(['flow_express', 'flow_express_selected'], Icon.ReceiptJapaneseYen, 38, greyAndBlue),
  ...pair(['flow_travel', 'flow_travel_selected'], Icon.Luggage, 38, greyAndBlue),
  ...pair(['order_fly', 'order_fly_selected'], Icon.Plane, 38, greyAndBlue),
  ...pair(['order_hotel', 'order_hotel_selected'], Icon.BedDouble, 38, greyAndBlue),
  ...pair(['order_meal', 'order_meal_selected'], Icon.Utensils, 38, greyAndBlue),
  ...pair(['order_ins', 'order_ins_selected'], Icon.ShieldCheck, 38, greyAndBlue),
  'line.png': bar([100, 4], blue),
  'line_grey.png': bar([100, 4], '#dcdcdc'),

  // Buttons below a list, to filter and sort it
  ...pair(['icon_filter', 'icon_filter_selected'], Icon.Funnel, 44, paleAndBlue, 40),
  ...pair(['icon_sort', 'icon_sort_selected'], Icon.ArrowDownWideNarrow, 44, paleAndBlue, 40),
  ...pair(['icon_clock', 'icon_clock_selected'], Icon.Clock, 44, paleAndBlue, 40),
  ...pair(['icon_money', 'icon_money_selected'], yen, 44, paleAndBlue, 40),
  ...pair(['icon_geo', 'icon_geo_selected'], Icon.MapPin, 44, paleAndBlue, 40),
  'hotel_money.png': icon(yen, pale, 44, { iconSize: 40 }),
  'hotel_order.png': icon(Icon.ArrowDownWideNarrow, pale, 44, { iconSize: 40 }),
  'bottom_shadow.png': scenes.shadow,

  // States of orders and applications
  'status_sp.png': stateIcon(Icon.Clock, blue),
  'status_sp_h.png': stateIcon(Icon.Clock, slate),
  'status_cpz.png': stateIcon(Icon.Ellipsis, blue),
  'status_check.png': stateIcon(Icon.Check, green),
  'status_bh.png': stateIcon(Icon.X, red),
  'status_zf.png': stateIcon(Icon.JapaneseYen, orange),
  'status_hk.png': stateIcon(Icon.Undo2, blue),
  'status_change.png': stateIcon(Icon.ArrowLeftRight, '#238eed'),
  'status_end.png': stateIcon(Icon.Flag, pale),
  'status_ytb.png': stateIcon(Icon.Undo2, slate),
  's_icon_rz.png': stateIcon(Icon.BedDouble, '#66bf3a'),
  's_icon_ld.png': stateIcon(Icon.DoorOpen, slate),
  'status_sp_b.png': stateIconOnColour(Icon.Clock),
  'status_cpz_b.png': stateIconOnColour(Icon.Ellipsis),
  'status_check_b.png': stateIconOnColour(Icon.Check),
  'status_change_b.png': stateIconOnColour(Icon.ArrowLeftRight),
  'status_end_b.png': stateIconOnColour(Icon.Flag),
  'd_icon_cp.png': stateIconOnColour(Icon.Check),
  'd_icon_sb.png': stateIconOnColour(Icon.X),
  'd_icon_sp.png': stateIconOnColour(Icon.Clock),
  'd_icon_rz.png': stateIconOnColour(Icon.BedDouble),
  'd_icon_ld.png': stateIconOnColour(Icon.DoorOpen),
  'fly_clock.png': stateIconOnColour(Icon.Clock),

  // Steps of an approval
  'apply_normal.png': disc([Icon.FilePen, faint], 48),
  'apply_focus.png': disc([Icon.FilePen, blue], 48),
  'approval_normal.png': disc([Icon.Stamp, faint], 48),
  'approval_focus.png': disc([Icon.Stamp, blue], 48),
  'finance_normal.png': disc([Icon.JapaneseYen, faint], 48),
  'finance_focus.png': disc([Icon.JapaneseYen, blue], 48),
  'empty.png': ring(25, faint),
  'full.png': dot(25, 10, blue),
  'vertical.png': picture([20, 80], `<path fill="${faint}" d="M9 0h2v80H9z"/>`, 'none'),

  // Red dots, warnings and hints
  'red.png': dot(30, 8, red),
  'right-red.png': dot(10, 5, red),
  'dialog_alert.png': icon(Icon.CircleAlert, orange, 56, { iconSize: 60 }),
  'warning.png': icon(Icon.Info, orange, 30, { iconSize: 32 }),
  'icon_tips.png': icon(Icon.CircleQuestionMark, blue, 30, { iconSize: 32 }),
  'icon_more.png': icon(Icon.Ellipsis, red, 30, { iconSize: 32 }),

  // Icons beside texts
  'figure.png': icon(Icon.UserRound, blue, [22, 24], { iconSize: 26 }),
  'id_img.png': icon(Icon.IdCard, blue, [30, 22], { iconSize: 30 }),
  'phone_img.png': icon(Icon.Smartphone, blue, [16, 22], { iconSize: 24 }),
  'icon_phone.png': icon(Icon.Smartphone, white, [23, 36], { iconSize: 38 }),
  'icon_pwd.png': icon(Icon.Lock, white, [23, 36], { iconSize: 29 }),
  'blue_phone.png': icon(Icon.Phone, blue, 44, { iconSize: 32 }),
  'hotel_phone_icon.png': icon(Icon.Phone, blue, 44, { iconSize: 38 }),
  'meal_phone_icon.png': icon(Icon.Phone, blue, 44, { iconSize: 38 }),
  'meal_pos.png': icon(Icon.MapPin, pale, 28),
  'meal_pos_top.png': icon(Icon.MapPin, white, 44, { iconSize: 42 }),
  'business_position.png': icon(Icon.MapPin, white, 44, { iconSize: 38 }),
  'business_message.png': icon(Icon.MessageSquareText, white, 44),
  's_msg.png': icon(Icon.MessageSquareText, white, 44),
  's_my.png': icon(Icon.UserRound, white, 44),
  'icon_share.png': icon(Icon.Share2, white, 44, { iconSize: 40 }),
  'meal_scan.png': disc([Icon.ScanLine, blue], 96),
  'icon_yh.png': icon(Icon.TicketPercent, coral, 30, { iconSize: 32 }),
  'calendar.png': icon(Icon.Calendar, blue, [30, 26], { iconSize: 30 }),
  'card_edit.png': icon(Icon.Pencil, white, 32),
  'change.png': icon(Icon.ArrowUpDown, blue, 44),
  'fly_head.png': disc([Icon.ArrowLeftRight, blue], 64),
  'gerenzhifu.png': icon(Icon.Wallet, pale, 28),
  'my_edit_phone.png': icon(phonePen, blue, [42, 46], { iconSize: 44 }),
  'pwd.png': icon(Icon.Lock, blue, 60, { iconSize: 44 }),
  'company.png': icon(Icon.Building2, blue, 60, { iconSize: 44 }),
  'settings.png': icon(Icon.Settings, blue, 60, { iconSize: 44 }),
  'linkman_company_structure.png': icon(Icon.Network, blue, 44, { iconSize: 42 }),
  'male.png': icon(Icon.Mars, blue, 44),
  'female.png': icon(Icon.Venus, pink, 44),
  'hotel_detail_r.png': icon(Icon.Images, white, 42, { iconSize: 38 }),
  'index_clock_icon.png': disc([Icon.Clock, blue], 72),
  'index_hotel_icon.png': icon(Icon.BedDouble, blue, 28),
  'vip_icon.png': icon(Icon.ShieldCheck, '#ffd76a', 32),
  'edit.png': disc([Icon.Pencil, blue], 96),
  'wx_scan.png': disc([Icon.ScanQrCode, blue], 96),

  // Features of hotel rooms
  'icon_hotel_area.png': icon(Icon.Ruler, pale, 42, { iconSize: 38 }),
  'icon_hotel_bed.png': icon(Icon.BedDouble, pale, 42, { iconSize: 38 }),
  'icon_hotel_cateroty.png': icon(Icon.UsersRound, pale, 42, { iconSize: 38 }),
  'icon_hotel_floor.png': icon(Icon.Layers, pale, 42, { iconSize: 38 }),
  'icon_hotel_wifi.png': icon(Icon.Wifi, pale, 42, { iconSize: 38 }),

  // Badges for the direction of a journey, or for a hotel stay (住)
  ...directionBadges('forth', '去', blue),
  ...directionBadges('back', '返', '#ee7fb0'),
  ...directionBadges('transfer', '转', orange),
  ...directionBadges('live', '住', green),

  // Cost kinds
  'consume_fly.png': disc(flight, 72),
  'consume_train.png': disc(train, 72),
  'consume_carOrBoard.png': disc([Icon.Bus, teal], 72),
  'consume_usecar.png': disc([Icon.CarFront, green], 72),
  'consume_traffic.png': disc(taxi, 72),
  'consume_express.png': disc([Icon.Package, indigo], 72),
  'consume_allowance.png': disc([Icon.Coins, orange], 72),
  'consume_office.png': disc([Icon.Paperclip, indigo], 72),
  'consume_phone.png': disc([Icon.Phone, teal], 72),
  'consume_meal.png': disc(meal, 72),
  'consume_safe.png': disc(insurance, 72),
  'consume_change.png': disc(change, 72),
  'consume_hotel.png': disc(hotel, 72),
  'consume_fuli.png': disc([Icon.Gift, coral], 72),
  'consume_other.png': disc([Icon.Ellipsis, slate], 72),
  'booking_icon.png': disc([Icon.ReceiptText, slate], 72),
  'train_icon.png': disc([Icon.GraduationCap, green], 72),
  'repair_icon.png': disc([Icon.Wrench, slate], 72),

  // Types of orders and applications
  'mine_plane.png': disc(flight, 72),
  'mine_meal.png': disc(meal, 72),
  'mine_insurance.png': disc(insurance, 72),
  'mine_loan.png': disc(loan, 72),
  'mine_expense.png': disc(reimbursement, 72),
  'mine_business.png': disc(trip, 72),
  'mine_fee.png': disc(quota, 72),
  'manager_plane.png': disc(flight, 72),
  'manager_hotel.png': disc(hotel, 72),
  'manager_meal.png': disc(meal, 72),
  'manager_insurance.png': disc(insurance, 72),
  'manager_change.png': disc(change, 72),
  'icon_fly.png': disc(flight, 48),
  'icon_fee.png': disc(hotel, 48),
  'icon_meal.png': disc(meal, 48),
  'icon_loan.png': disc(loan, 48),
  'icon_reim.png': disc(reimbursement, 48),
  'icon_travel.png': disc(trip, 48),
  'icon_sys.png': disc([Icon.Stamp, blue], 72),
  'icon_approval.png': disc([Icon.MessageSquareText, orange], 72),
  'st_bx.png': ribbon('报', blue),
  'st_cc.png': ribbon('差', indigo),
  'st_jk.png': ribbon('借', orange),

  // Large buttons of the home pages
  'business_meal.png': tile(meal, 144),
  'business_hotel.png': tile(hotel, 144),
  'business_buy.png': tile([Icon.ShoppingBag, indigo], 144),
  'business_plane.png': tile(flight, 144),
  'business_car.png': tile(taxi, 144),
  'business_manage.png': tile([Icon.LayoutGrid, teal], 144),
  'manager_trip.png': tile(trip, 120),
  'manager_expense.png': tile(reimbursement, 120),
  'manager_loan.png': tile(loan, 120),
  'manager_customHistory.png': tile(records, 120),
  'manager_approve.png': tile(approval, 120),
  'loan.png': tile(loan, 120),
  'matter.png': tile(matter, 120),
  'apply.png': tile(reimbursement, 120),
  'bill.png': tile(invoice, 120),
  'bx.png': tile(reimbursement, 120),
  'ex-search.png': tile(reimbursementQuery, 120),
  'loan-apply.png': tile(loan, 120),
  'loan-search.png': tile(loanQuery, 120),
  'repay-search.png': tile(repayment, 120),
  's_fp.png': spot(invoice, [90, 60]),
  's_xf.png': spot(records, [90, 60]),
  's_spgl.png': spot(approval, [90, 60]),
  's_jksq.png': spot(loan, [90, 60]),
  's_sq.png': spot(reimbursement, [90, 60]),
  's_ccsq.png': spot(trip, [90, 60]),
  's_jk.png': spot(loanQuery, [90, 60]),
  's_bx.png': spot(reimbursementQuery, [90, 60]),
  's_hk.png': spot(tripQuery, [90, 60]),
  'fly.png': spot(flight, [118, 80]),
  'hotel.png': spot(hotel, [118, 80]),
  'train.png': spot(train, [118, 80]),
  'taxi.png': spot(taxi, [118, 80]),

  // The personal centre
  'mine_order.png': icon(Icon.ReceiptText, blue, 36),
  'mine_apply.png': icon(Icon.FilePen, blue, 36),
  'mine_list_custom.png': icon(Icon.Gauge, blue, 36),
  'mine_list_card.png': icon(Icon.IdCard, blue, 36),
  'mine_list_bill.png': icon(Icon.ScrollText, blue, 36),
  'mine_list_setting.png': icon(Icon.Settings, blue, 36),
  'icon_setting_moey.png': icon(Icon.ReceiptText, blue, 36),
  'icon_setting_order.png': icon(Icon.FilePen, blue, 36),
  'icon_setting_travel.png': icon(Icon.Gauge, blue, 28),
  'icon_setting_card.png': icon(Icon.IdCard, blue, 28),
  'icon_setting_info.png': icon(Icon.UsersRound, blue, 28),
  'icon_settings_bill.png': icon(Icon.ScrollText, blue, 28),
  'icon_setting_icon.png': icon(Icon.Settings, blue, 28),
  'mine_avatar.png': personPlaceholder(112),
  'mine_avatar_small.png': personPlaceholder(72),
  'my_profile.png': personPlaceholder(126, white),

  // Flights
  'fly_icon_blue.png': icon(Icon.Plane, blue, [28, 30], { turn: 45, fill: blue }),
  'fly_icon_white.png': icon(Icon.Plane, white, [28, 30], { turn: 45, fill: white }),
  'flight.png': flightPlane(sky),
  'flight_red.png': flightPlane(pink),
  'fly_line.png': flightLine(sky),
  'fly_line_red.png': flightLine(pink),
  'fly_arrow.png': flightHead(sky),
  'fly_arrow_red.png': flightHead(pink),
  'item_header.png': picture(
    [148, 14],
    `<path stroke="${pale}" stroke-width="2" d="M10 7h126M130 2l7 5l-7 5"/><circle cx="5" cy="7" r="3.5" stroke="${pale}" stroke-width="2"/>`,
  ),
  'hotel_time_mid.png': picture(
    [90, 22],
    `<path stroke="${pale}" stroke-width="2.4" d="M6 11h76M74 4l9 7l-9 7"/>`,
  ),
  'promotion.png': picture(
    [100, 28],
    `<path fill="${coral}" d="M0 0h100v10a18 18 0 0 1-18 18H0z"/>` + text('低价推荐', 47, 14, 19),
  ),
  'fly_submiting.png': icon(Icon.Hourglass, blue, [86, 112], { iconSize: 118 }),
  'check_done.png': icon(Icon.Check, green, [88, 68], { iconSize: 118 }),

  // Invoices, and the card with an invoice title (发票抬头)
  'bill_header.png': invoiceHeading('增值税普通发票'),
  'bill_digital_header.png': invoiceHeading('增值税电子普通发票'),
  'bill_zy_header.png': invoiceHeading('增值税专用发票'),
  'mark.png': scenes.stamp,
  'image.png': picture(
    180,
    `<path fill="#f1f4f7" d="M0 0h180v180H0z"/>` + iconAt(Icon.Image, faint, 90, 90, 76),
  ),
  'no_line.png': underline(blue),
  'bank_line.png': underline(teal),
  'b_no_line.png': underline(green),
  'addr_line.png': underline(orange),
  'phone_line.png': underline(coral),

  // Digits of countdowns
  ...countdownDigits('gray', grey),
  ...countdownDigits('red', red),

  // Names, logos and icons of the two editions
  'mv_title.png': picture([284, 77], lettering('Morva', 142, 38, 54, white, 2.6)),
  'mv_launcher.png': appIcon(['#35c4ff', '#0a86d6'], morvaLogo(80, 80, 96)),
  'title.png': picture([400, 116], text('商旅费控', 200, 58, 84, { colour: blue, weight: 600, spacing: 8 })),
  'vy_logo.png': picture(
    [295, 197],
    voyoLogo(147, 58, 104) + lettering('Tesquani voyo', 147, 160, 24, white, 2.3),
  ),
  'vy_lanucher.png': appIcon(['#2b4a78', '#14233f'], voyoLogo(80, 80, 104)),
  'vy_about_logo.png': picture(
    [254, 47],
    voyoLogo(22, 24, 40) + lettering('Tesquani voyo', 152, 23, 17.5, white, 2.3),
  ),
  'business_top_header.png': picture(
    [144, 48],
    voyoLogo(24, 24, 40) + lettering('voyo', 94, 22, 24, white, 2.3),
  ),

  ...scenes.pictures,
}

/** More pictures, each with a description (`shows`) that `tests/picture-sheet.ts` prints below it. */
export const addedPictures: Record<string, { shows: string; picture: string }> = {
  'dropdown_arrow.png': {
    shows: 'arrow in the head of a drop-down',
    picture: icon(Icon.ChevronDown, grey, [27, 23], { iconSize: 42 }),
  },
  'dropdown_check.png': {
    shows: 'tick at the chosen row of a drop-down',
    picture: icon(Icon.Check, blue, 32, { iconSize: 40 }),
  },
  'map_marker.png': { shows: 'a hotel or a restaurant on the map', picture: scenes.marker },
  'caigou_home.png': { shows: 'tab 主页 of the purchasing page', picture: icon(Icon.House, grey, 48) },
  'caigou_home_selected.png': { shows: 'the same, selected', picture: icon(Icon.House, blue, 48) },
  'caigou_collect.png': { shows: 'tab 收藏 of the purchasing page', picture: icon(Icon.Heart, grey, 48) },
  'caigou_collect_selected.png': { shows: 'the same, selected', picture: icon(Icon.Heart, blue, 48) },
  'caigou_mine.png': { shows: 'tab 我的 of the purchasing page', picture: icon(Icon.UserRound, grey, 48) },
  'caigou_mine_selected.png': { shows: 'the same, selected', picture: icon(Icon.UserRound, blue, 48) },
}

/** The file names of all pictures except the airlines' logos. */
export const pictureNames = [...Object.keys(pictures), ...Object.keys(addedPictures)]

/**
 * Returns the SVG text of the picture with this file name, such as "top-back.png"; undefined if there is none.
 *
 * "fly_XA.png" is the logo of the airline with the code XA. Any code of two capitals or digits works, even if there is
 * no such airline.
 */
export function drawPicture(file: string): string | undefined {
  // Checks for an own key, because a plain lookup would also find what every object inherits: the
  // name "constructor" would return a function instead of undefined. This table comes first, so it
  // wins if a name is in `addedPictures` too.
  if (Object.hasOwn(pictures, file)) return pictures[file]
  // These entries are objects, so only the SVG text is handed out and the description stays
  // behind. After the check the entry exists; the `?.` merely satisfies the type of an indexed
  // access.
  if (Object.hasOwn(addedPictures, file)) return addedPictures[file]?.picture
  // Matches the whole name, and capitals or digits only. "fly_XA.png" gives "XA" and "fly_00.png"
  // gives "00", while "fly_up.png" and "fly_XAB.png" give null, which `?.` turns into undefined.
  // The fixed names that begin with "fly_" are in lower case, so they can't be mistaken for a
  // code; a fixed name with two capitals would hide that airline's logo.
  const code = /^fly_([A-Z0-9]{2})\.png$/.exec(file)?.[1]
  // Without a match, `code` is undefined and is returned as it is, which tells the caller that
  // there is no such picture. A match always has two characters, so an empty string can't come out
  // here. Unlike the pictures in the tables, a logo is requested from `airlineLogo` at each call,
  // and its name is not in `pictureNames`.
  return code && airlineLogo(code)
}
